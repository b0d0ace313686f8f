import { expect, test, type Page } from '@playwright/test'
import { button, expectAccessible } from '../helpers'

const COLOURS = ['red', 'lime', 'blue', 'white']

/** Opens the editor on a picture, 600 by 400, of four quarters in four colours. */
async function openEditor(page: Page, type: string) {
  await page.goto('/gallery.html#Picture')
  const content = await page.evaluate(
    ([colours, type]) => {
      const canvas = Object.assign(document.createElement('canvas'), { width: 600, height: 400 })
      const pen = canvas.getContext('2d')!
      colours.forEach((colour, place) => {
        pen.fillStyle = colour
        pen.fillRect((place % 2) * 300, Math.floor(place / 2) * 200, 300, 200)
      })
      return canvas.toDataURL(type).split(',')[1]!
    },
    [COLOURS, type] as const,
  )
  const file = { name: 'quarters', mimeType: type, buffer: Buffer.from(content, 'base64') }
  await page.getByLabel('Choose a picture').setInputFiles(file)
  await expect(page.getByRole('dialog').locator('canvas').first()).toBeVisible()
}

/** What came of it: the file's name and type, its size, and the colours a little inside its four corners. */
async function edited(page: Page) {
  const picture = page.getByRole('img', { name: 'The edited picture' })
  await expect(picture).toHaveJSProperty('complete', true)
  const [size, corners] = await picture.evaluate((image: HTMLImageElement) => {
    const { naturalWidth: width, naturalHeight: height } = image
    const pen = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!
    pen.drawImage(image, 0, 0)
    const corners = [20, height - 20].flatMap(y => [20, width - 20].map(x => [...pen.getImageData(x, y, 1, 1).data]))
    return [[width, height], corners] as const
  })
  const names = corners.map(([r, g]) => (r! > 200 ? (g! > 200 ? 'white' : 'red') : g! > 200 ? 'lime' : 'blue'))
  return { file: (await page.getByLabel('Edited').textContent())!.split(', ').slice(0, 2), size, corners: names }
}

test('a picture is turned and mirrored, and keeps its format', async ({ page }) => {
  await openEditor(page, 'image/png')
  await expectAccessible(page, '[role=dialog]')
  await button(page, 'Rotate +90').click()
  await button(page, 'FlipX').click()
  await button(page, 'FlipY').click()
  await button(page, 'Undo').click()
  await button(page, 'Done').click()
  expect(await edited(page)).toEqual({
    file: ['quarters.png', 'image/png'],
    size: [400, 600],
    corners: ['red', 'blue', 'lime', 'white'],
  })
})
