/*
 * Exercises the comment field of the share tools in a real browser: suggestions while typing,
 * generated text, the compliance check, and the layout on a small screen. Most tests reach the
 * field through openComment and then send their keys to the page as a whole, so they depend on the
 * focus it leaves behind. Within a test the steps build on the text that earlier steps left in the
 * field, so their order matters.
 */
import { expect, test, type Page } from '@playwright/test'
import {
  button,
  commentField,
  expectAccessible,
  expectNoSidewaysScroll,
  modal,
  openFeed,
  openShareTools,
  phone,
} from './helpers'

/**
 * The last click puts the focus in the field. Callers type through page.keyboard, which would go
 * nowhere useful without it.
 */
async function openComment(page: Page) {
  await openFeed(page, 'member')
  await openShareTools(page)
  await commentField(page).click()
}

test('suggested hashtags and names are chosen by keyboard, and can be undone', async ({ page }) => {
  await openComment(page)
  await page.keyboard.type('Worth a read #re')
  // Given an array, toHaveText compares the whole list, so an extra suggestion fails the test just
  // as a wrong one does.
  await expect(page.getByRole('option')).toHaveText(['#retirement'])
  await expectAccessible(page, '.share-comment')
  await page.keyboard.press('ArrowDown')
  await page.keyboard.press('Enter')
  await expect(commentField(page)).toHaveValue('Worth a read #retirement')
  // One undo must take back the whole completion, from "#retirement" to the typed "#re", and not
  // clear the field.
  await page.keyboard.press('Control+z')
  await expect(commentField(page)).toHaveValue('Worth a read #re')

  // These keys continue "#re" into "#reading", which works if the undo has also put the caret back
  // at the end.
  await page.keyboard.type('ading by @Daniel')
  await expect(page.getByRole('option', { name: 'Daniel Roth' })).toBeVisible()
  await page.keyboard.press('Enter')
  // The space after "Roth" was not typed: choosing a name adds it, while the hashtag above was
  // completed without one.
  await expect(commentField(page)).toHaveValue('Worth a read #reading by @Daniel Roth ')
  await expect(page.getByRole('link', { name: 'Daniel Roth' })).toBeVisible()

  await page.keyboard.type('#')
  await expect(page.getByRole('option').first()).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(page.getByRole('option')).toHaveCount(0)
  // With the list closed by Escape, Enter must act as a plain line break again and not pick a
  // suggestion.
  await page.keyboard.press('Enter')
  await expect(commentField(page)).toHaveValue(/#\n$/)
})

test('a comment is generated, and checked by compliance', async ({ page }) => {
  await openComment(page)
  await page.keyboard.type('Guaranteed returns!')
  await button(page, 'Compliance pre-check').click()
  await expect(page.getByText('Post is not compliant')).toBeVisible()
  await expect(button(page, 'Submit')).toBeDisabled()

  await button(page, 'Generate comment').click()
  await expectAccessible(page, '.dialog:last-of-type')
  await button(page, 'Generate').click()
  const offer = modal(page, 'Generate comment').getByRole('listitem').first()
  // The generated words aren't known in advance, so they are read from the offer before it is
  // chosen.
  const words = (await offer.textContent())!
  await offer.getByRole('button').click()
  await button(page, 'OK').click()
  // The whole value is compared, so the offer must have replaced "Guaranteed returns!" and not
  // been added to it.
  await expect(commentField(page)).toHaveValue(words)
  await button(page, 'Compliance pre-check').click()
  await expect(page.getByText('Your comment has passed')).toBeVisible()
  await expectAccessible(page, '.share-comment')
  await expect(button(page, 'Submit')).toBeEnabled()
})

test.describe('on a phone', () => {
  test.use({ ...phone, hasTouch: true })

  test('the comment and its suggestions stay above the keyboard', async ({ page }) => {
    await openComment(page)
    // insertText enters the fourteen lines at once, without key presses. The "#re" below is typed
    // key by key, as a user would when asking for suggestions.
    await page.keyboard.insertText('A line of its own.\n'.repeat(14))
    // The lower viewport plays the part of a keyboard that shrinks the page. The ratio of 1 below
    // asks for the whole element to be in view, not just an edge.
    await page.setViewportSize({ width: 390, height: 480 })
    await page.keyboard.type('#re')
    await expect(page.getByRole('option')).toBeInViewport({ ratio: 1 })
    await expect(button(page, 'Submit')).toBeInViewport({ ratio: 1 })
  })

  test('an empty comment stays above a keyboard that covers half of the page', async ({ page }) => {
    await openComment(page)
    // Safari on iOS zooms in on a focused field whose text is smaller than 16 pixels, which would
    // upset the layout.
    await expect(commentField(page)).toHaveCSS('font-size', '16px')
    await page.evaluate(() => {
      // Here the page keeps its size and just the visual viewport shrinks, as with a keyboard laid
      // over the page. The real height can't be set from a script, so a property on the object
      // hides it, and the resize event has to be sent by hand.
      Object.defineProperty(visualViewport, 'height', { value: 370 })
      visualViewport!.dispatchEvent(new Event('resize'))
    })
    await expect(commentField(page)).toBeInViewport({ ratio: 1 })
    // toBeInViewport knows nothing of the pretended height, so the lower edge is worked out here:
    // a button at y 320 that is 40 high ends at 360, above the keyboard at 370.
    const { y, height } = (await button(page, 'Submit').boundingBox())!
    expect(y + height).toBeLessThan(370)
  })

  test('a long web address makes nothing wider', async ({ page }) => {
    await openFeed(page, 'member')
    await page.goto('/#!/main/compose')
    // The repeated word makes 160 characters without a space or hyphen at which a line could
    // break.
    const address = `https://fieldnotes.example/${'long'.repeat(40)}`
    await commentField(page).fill(address)
    await page.getByLabel('Type Your Link').fill(address)
    await page.keyboard.press('Enter')
    await expect(button(page, 'Remove')).toBeVisible()
    await expectNoSidewaysScroll(page)
  })
})
