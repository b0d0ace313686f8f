import { expect, test, type Page } from '@playwright/test'
import { button, cards, expectAccessible, openFeed } from './helpers'

const comment = (page: Page) => page.getByRole('textbox', { name: /^Write a comment/ })

async function openShareTools(page: Page) {
  await openFeed(page, 'member')
  await cards(page).first().getByRole('button', { name: /Edit/ }).click()
  await comment(page).click()
}

test('hashtags and names are taken over by keyboard, and can be undone', async ({ page }) => {
  await openShareTools(page)
  await page.keyboard.type('Worth a read #re')
  await expect(page.getByRole('option')).toHaveText(['#retirement'])
  await expectAccessible(page, '.share-comment')
  await page.keyboard.press('ArrowDown')
  await page.keyboard.press('Enter')
  await expect(comment(page)).toHaveValue('Worth a read #retirement')
  await page.keyboard.press('Control+z')
  await expect(comment(page)).toHaveValue('Worth a read #re')

  await page.keyboard.type('ading by @Daniel')
  await expect(page.getByRole('option', { name: 'Daniel Roth' })).toBeVisible()
  await page.keyboard.press('Enter')
  await expect(comment(page)).toHaveValue('Worth a read #reading by @Daniel Roth ')
  await expect(page.getByRole('link', { name: 'Daniel Roth' })).toBeVisible()

  await page.keyboard.type('#')
  await expect(page.getByRole('option').first()).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(page.getByRole('option')).toHaveCount(0)
  await page.keyboard.press('Enter')
  await expect(comment(page)).toHaveValue(/#\n$/)
})

test('a comment is written for the person, and looked at by compliance', async ({ page }) => {
  await openShareTools(page)
  await page.keyboard.type('Guaranteed returns!')
  await button(page, 'Compliance pre-check').click()
  await expect(page.getByText('Post is not compliant')).toBeVisible()
  await expect(button(page, 'Submit')).toBeDisabled()

  await button(page, 'Generate comment').click()
  await expectAccessible(page, '.dialog:last-of-type')
  await button(page, 'Generate').click()
  const offer = page.getByRole('dialog', { name: 'Generate comment' }).getByRole('listitem').first()
  const words = (await offer.textContent())!
  await offer.getByRole('button').click()
  await button(page, 'OK').click()
  await expect(comment(page)).toHaveValue(words)
  await button(page, 'Compliance pre-check').click()
  await expect(page.getByText('Your comment has passed')).toBeVisible()
  await expectAccessible(page, '.share-comment')
  await expect(button(page, 'Submit')).toBeEnabled()
})

test.describe('on a phone', () => {
  test.use({ viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true })

  test('what is written and proposed stays above the keyboard', async ({ page }) => {
    await openShareTools(page)
    await page.keyboard.insertText('A line of its own.\n'.repeat(14))
    await page.setViewportSize({ width: 390, height: 480 })
    await page.keyboard.type('#re')
    await expect(page.getByRole('option')).toBeInViewport({ ratio: 1 })
    await expect(button(page, 'Submit')).toBeInViewport({ ratio: 1 })
  })
})
