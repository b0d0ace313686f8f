/*
 * Takes pictures through the editor in the gallery and checks the file that comes out. Most tests
 * start with `drawQuarters`, whose four colours show how a picture was turned, mirrored or
 * cropped; `openEditor` hands the file to the page and waits for a canvas. The test then works the
 * editor by mouse or keyboard and presses "Done", after which `edited` reads the size, the corner
 * colours and the dark pixels of the result. `edited` works only after "Done", since it waits for
 * the finished picture.
 */
import { expect, test, type Page } from '@playwright/test'
import { button, expectAccessible } from '../helpers'

/**
 * The order matters: upper left, upper right, lower left, lower right. `drawQuarters` paints by
 * index, `edited` names colours by index, and the expected corners are listed the same way.
 */
const COLOURS = ['red', 'lime', 'blue', 'white']

const ofEditor = (page: Page) => page.getByRole('dialog')

async function openEditor(page: Page, mimeType: string, buffer: Buffer) {
  await page.getByLabel('Choose a picture').setInputFiles({ name: 'sample', mimeType, buffer })
  await expect(ofEditor(page).locator('canvas').first()).toBeVisible()
}

/** Draws a picture, 600 by 400, of four quarters in four colours. */
async function drawQuarters(page: Page, type: string) {
  await page.goto('/gallery.html#Picture')
  const content = await page.evaluate(
    ([colours, type]) => {
      const canvas = Object.assign(document.createElement('canvas'), { width: 600, height: 400 })
      const pen = canvas.getContext('2d')!
      colours.forEach((colour, index) => {
        pen.fillStyle = colour
        // Index 2, blue, gives x = 0 × 300 and y = 1 × 200, the lower left quarter.
        pen.fillRect((index % 2) * 300, Math.floor(index / 2) * 200, 300, 200)
      })
      // What `evaluate` returns is serialised, so the bytes travel as base64 text and become a
      // buffer outside the page.
      return canvas.toDataURL(type).split(',')[1]!
    },
    [COLOURS, type] as const,
  )
  return Buffer.from(content, 'base64')
}

/** The edited file, with the colours near its four corners and the number of dark pixels. */
async function edited(page: Page) {
  const picture = page.getByRole('img', { name: 'The edited picture' })
  // A large picture takes long on a busy machine.
  await expect(picture).toHaveJSProperty('complete', true, { timeout: 45_000 })
  const [size, corners, dark] = await picture.evaluate((image: HTMLImageElement) => {
    const { naturalWidth: width, naturalHeight: height } = image
    const pen = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!
    pen.drawImage(image, 0, 0)
    // Read 20 pixels in from the edges, clear of blurred borders. For 600 by 400 the points are at
    // x 20 and 580, y 20 and 380, the upper row first.
    const corners = [20, height - 20].flatMap(y => [20, width - 20].map(x => [...pen.getImageData(x, y, 1, 1).data]))
    const { data } = pen.getImageData(0, 0, width, height)
    // Counts a pixel once, at its red value. A sum below 200 leaves out the four colours, as even
    // pure red has 255.
    const dark = data.filter((_, index) => index % 4 === 0 && data[index]! + data[index + 1]! + data[index + 2]! < 200)
    return [[width, height], corners, dark.length] as const
  })
  // The limits are loose because JPEG shifts colours a little. A corner that fits none gives index
  // -1 and so `undefined`, which one test uses to tell that something was drawn there.
  const names = corners.map(
    ([r, g, b]) =>
      COLOURS[[r! > 200 && g! < 50, g! > 200 && r! < 50, b! > 200 && r! < 50, r! + g! > 400].indexOf(true)],
  )
  const [name, type, bytes] = (await page.getByLabel('Edited').textContent())!.split(', ')
  return { file: [name, type], bytes: parseInt(bytes!), size, corners: names, dark }
}

test('a picture gets cropped, a text and an icon, and every step can be undone and redone', async ({ page }) => {
  await openEditor(page, 'image/png', await drawQuarters(page, 'image/png'))
  await button(page, 'Crop').click()
  await expect(button(page, 'Apply')).toBeDisabled()
  await button(page, 'Square').click()
  await expect(ofEditor(page).getByRole('status')).toHaveText('Width: 400 px Height: 400 px')
  await button(page, 'Apply').click()
  await button(page, 'Previous menu').click()

  await button(page, 'Text').click()
  await page.keyboard.type('Hello')
  await button(page, 'Previous menu').click()

  // Drags the cross from the middle into the upper left corner.
  await button(page, 'Icon').click()
  await button(page, 'Cancel Icon').click()
  // The first callback runs before a frame is painted, the second one frame later, so the icon has
  // been drawn when the mouse reaches for it.
  await page.evaluate(() => new Promise(drawn => requestAnimationFrame(() => requestAnimationFrame(drawn))))
  const { x, y, width, height } = (await ofEditor(page).locator('canvas').boundingBox())!
  const [left, top] = [x + width / 2, y + height / 2]
  await page.mouse.move(left, top)
  await page.mouse.down()
  await page.mouse.move(left - 180, top - 180, { steps: 5 })
  await page.mouse.up()

  // Four steps: the crop, the text, the icon and its move. The disabled buttons prove that there
  // is no fifth.
  for (let step = 0; step < 4; step++) await button(page, 'Undo').click()
  await expect(button(page, 'Undo')).toBeDisabled()
  for (let step = 0; step < 4; step++) await button(page, 'Redo').click()
  await expect(button(page, 'Redo')).toBeDisabled()
  await button(page, 'Done').click()
  const { size, corners, dark } = await edited(page)
  // The square is cut from the middle, x 100 to 500, so the four colours still meet at its centre.
  // The upper left corner has no known colour because the cross lies on it.
  expect([size, corners]).toEqual([
    [400, 400],
    [undefined, ...COLOURS.slice(1)],
  ])
  expect(dark).toBeGreaterThan(4000)
})

test('a picture is turned, mirrored and cropped without "Apply", and keeps its format', async ({ page }) => {
  await openEditor(page, 'image/png', await drawQuarters(page, 'image/png'))
  await expectAccessible(page, '[role=dialog]')
  await button(page, 'Orientation').click()
  await button(page, 'Rotate +90').click()
  await button(page, 'FlipX').click()
  await button(page, 'FlipY').click()
  // Takes back the vertical flip alone. The turn put blue and red on top, white and lime below;
  // the horizontal flip makes that red and blue, lime and white, as expected at the end.
  await button(page, 'Undo').click()
  await button(page, 'Previous menu').click()
  await button(page, 'Crop').click()
  await button(page, 'Square').click()
  await button(page, 'Done').click()
  expect(await edited(page)).toMatchObject({
    file: ['sample.png', 'image/png'],
    size: [400, 400],
    corners: ['red', 'blue', 'lime', 'white'],
  })
})

test('everything can be done by keyboard', async ({ page }) => {
  await openEditor(page, 'image/png', await drawQuarters(page, 'image/png'))
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key)
  }
  const times = (count: number, key: string) => Array<string>(count).fill(key)

  await button(page, 'Crop').press('Enter')
  await expect(button(page, 'Previous menu')).toBeFocused()
  await ofEditor(page).getByRole('application').focus()
  // These presses must leave an area that lies wholly in the lime quarter, x 300 to 600 and y 0 to
  // 200, since the final picture is expected to have four lime corners.
  await press(...times(30, 'Shift+ArrowLeft'), ...times(20, 'Shift+ArrowUp'))
  await press(...times(30, 'ArrowRight'))
  await expect(ofEditor(page).getByRole('status')).toHaveText('Width: 240 px Height: 160 px')
  await expectAccessible(page, '[role=dialog]')
  await button(page, 'Apply').press('Enter')
  await button(page, 'Previous menu').press('Enter')

  // A line from the middle to the left, 50 pixels wide.
  await button(page, 'Drawing').press('Space')
  await ofEditor(page).getByRole('application').focus()
  // The first Space starts the line and the second ends it; the arrows between them draw.
  await press('Space', ...times(20, 'ArrowLeft'), 'Space')
  await expectAccessible(page, '[role=dialog]')
  await button(page, 'Previous menu').press('Enter')

  await button(page, 'Icon').press('Enter')
  await button(page, 'Cancel Icon').press('Enter')
  const placed = ofEditor(page).getByRole('group', { name: 'On the image' }).getByRole('button')
  await placed.press('Delete')
  await expect(placed).toHaveCount(0)
  await press('Control+z')
  await expect(placed).toHaveCount(1)
  // Undoes the icon, the line and the crop, then redoes the crop and the line. The icon stays out,
  // so it adds nothing to the dark pixels counted below.
  await press('Control+z', 'Control+z', 'Control+z', 'Control+y', 'Control+y')
  await button(page, 'Done').press('Enter')
  const { size, corners, dark } = await edited(page)
  expect([size, corners]).toEqual([[240, 160], Array(4).fill('lime')])
  // Accepts 6500 to 7499 dark pixels. From the middle to the left edge a line covers 120 × 50 =
  // 6000, and its end adds the rest.
  expect(Math.round(dark / 1000)).toBe(7)
})

test('a photo is saved upright, however the camera was held', async ({ page }) => {
  const photo = await drawQuarters(page, 'image/jpeg')
  // The file says that the top of the photo is on its right.
  const note = Buffer.from('ffe1002245786966000049492a00080000000100120103000100000006000000000000000000', 'hex')
  // A JPEG opens with a marker of two bytes, and the note has to come right after it, before the
  // other segments.
  await openEditor(page, 'image/jpeg', Buffer.concat([photo.subarray(0, 2), note, photo.subarray(2)]))
  await button(page, 'Orientation').click()
  await button(page, 'FlipY').click()
  await button(page, 'Done').click()
  // Upright the photo is 400 by 600, with blue and red above white and lime. The flip swaps the
  // two rows.
  expect(await edited(page)).toMatchObject({
    file: ['sample.jpeg', 'image/jpeg'],
    size: [400, 600],
    corners: ['white', 'lime', 'blue', 'red'],
  })
})

test('a picture whose file became too large for a post is made smaller', async ({ page }) => {
  await page.goto('/gallery.html#Picture')
  const noise = await page.evaluate(() => {
    const image = new ImageData(1500, 1200)
    // Random colours hardly compress: 1500 × 1200 × 3 bytes are 5.4 million, just over the limit
    // of 5,242,880 checked below. The fourth value, opacity, stays at 255.
    image.data.forEach((_, index) => (image.data[index] = index % 4 === 3 ? 255 : Math.random() * 256))
    const canvas = Object.assign(document.createElement('canvas'), { width: image.width, height: image.height })
    canvas.getContext('2d')!.putImageData(image, 0, 0)
    return canvas.toDataURL().split(',')[1]!
  })
  await openEditor(page, 'image/png', Buffer.from(noise, 'base64'))
  await button(page, 'Orientation').click()
  await button(page, 'FlipX').click()
  await button(page, 'Done').click()
  const { file, bytes, size } = await edited(page)
  expect(file).toEqual(['sample.png', 'image/png'])
  expect(bytes).toBeLessThanOrEqual(5 * 2 ** 20)
  // Guards against shrinking far more than the limit asks for.
  expect(size[0]).toBeGreaterThan(1200)
})
