/*
 * Checks in the gallery that a document of 200 pages keeps few canvases while it is scrolled and
 * zoomed, and that files which cannot be opened give the reason.
 */
import { expect, test } from '@playwright/test'

test('a long document draws only the pages near the view, and can be scrolled and zoomed by keyboard', async ({
  page,
}) => {
  await page.goto('/gallery.html#Documents')
  const pages = page.getByRole('region', { name: 'Long' })
  const drawn = pages.locator('canvas')
  await expect(pages.getByText('This is page 1', { exact: true })).toBeVisible()
  await expect(page.getByText('Page 1 of 200')).toBeVisible()
  expect(await drawn.count()).toBeLessThan(5)

  await pages.press('End')
  await expect(pages.getByText('This is page 200', { exact: true })).toBeInViewport()
  await expect(page.getByText('Page 200 of 200')).toBeVisible()
  // Polled, unlike the first count, because canvases of pages left behind may go a moment after
  // the jump.
  await expect.poll(() => drawn.count()).toBeLessThan(5)

  // Zooming keeps the place and draws the page again with more pixels.
  const middle = () =>
    pages.evaluate(box => {
      const { left, top, width, height } = box.getBoundingClientRect()
      const paper = document
        .elementsFromPoint(left + width / 2, top + height / 2)
        .find(({ className }) => className === 'paper')
      // 0 stands for a page without a canvas, so the poll below goes on until the page has been
      // drawn again.
      return { text: paper?.textContent, pixels: paper?.querySelector('canvas')?.width ?? 0 }
    })
  const before = await middle()
  await pages.press('+')
  // A canvas 800 pixels wide must become about 1000; the ratio may be off by less than 0.05.
  await expect.poll(async () => (await middle()).pixels / before.pixels).toBeCloseTo(1.25, 1)
  expect((await middle()).text).toBe(before.text)
  await pages.press('0')
  await expect.poll(middle).toEqual(before)
})

test('a locked and a damaged file say so', async ({ page }) => {
  await page.goto('/gallery.html#Documents')
  await expect(page.getByText('it is protected by a password')).toBeVisible()
  await expect(page.getByText('its file is damaged')).toBeVisible()
})
