/*
 * Covers the life of a post in the compose form: words, links, pictures, videos and documents go
 * in, and the post is submitted, scheduled, kept as a draft or edited again. The small helpers
 * make files in memory, attach them and open the form, and submit carries a post through to its
 * confirmation. Several tests interrupt this path with a slow line, a refusal, a reload or the
 * browser's back button, and then check that nothing was lost or sent twice. Those steps depend on
 * what the form has kept from the steps before.
 */
import { expect, test, type Page } from '@playwright/test'
import { readFileSync } from 'node:fs'
import { alertDialog, button, cards, commentField, expectAccessible, modal, openFeed, slowDown } from './helpers'

/**
 * The colon and space are part of the pattern, so a link's plain "Remove" button is not counted as
 * an attached file.
 */
const media = (page: Page) => page.getByRole('button', { name: /^Remove: / })
/**
 * The type is borrowed from Playwright's own setInputFiles, so a single file and an array are both
 * accepted.
 */
const attach = (page: Page, files: Parameters<ReturnType<Page['getByLabel']>['setInputFiles']>[0]) =>
  page.locator('input[type=file]').setInputFiles(files)

/**
 * Name, type and bytes are independent of each other. Tests use this to send a video without an
 * extension, or a sound document under the name of a refused one.
 */
const file = (name: string, mimeType: string, buffer: Buffer) => ({ name, mimeType, buffer })
/**
 * The path is relative to the working directory, so the tests must be started from the folder that
 * holds "server".
 */
const sample = (name: string) => readFileSync(`server/sample/media/${name}`)
const video = () => sample('head-of-advice.mp4')
const document = () => sample('retirement-checklist.pdf')

/**
 * Paints a plain picture of 400 by 300 in the page's own canvas, which spares the tests an image
 * library. The colour also becomes the name, so "red" gives red.png, and later steps can find the
 * picture by it.
 */
async function picture(page: Page, colour: string) {
  const content = await page.evaluate(colour => {
    // In this module "document" is the function that reads the PDF, so the browser's object is
    // reached through window.
    const canvas = Object.assign(window.document.createElement('canvas'), { width: 400, height: 300 })
    const pen = canvas.getContext('2d')!
    pen.fillStyle = colour
    pen.fillRect(0, 0, 400, 300)
    // A data URL reads "data:image/png;base64,…"; the part after the comma is the content that
    // Buffer decodes below.
    return canvas.toDataURL().split(',')[1]!
  }, colour)
  return file(`${colour}.png`, 'image/png', Buffer.from(content, 'base64'))
}

/**
 * Without words the field is left untouched, which the tests need when they check what the form
 * has kept.
 */
async function compose(page: Page, words?: string) {
  await page.getByRole('link', { name: 'Compose' }).first().click()
  if (words) await commentField(page).fill(words)
}

/**
 * Follows a post to its confirmation. The heading must have the focus, so that a screen reader
 * announces the result. A string assertion needs cards to match a single element, so a post that
 * appears twice fails here too.
 */
async function submit(page: Page, words: string) {
  await expect(button(page, 'Submit')).toBeInViewport({ ratio: 1 })
  await button(page, 'Submit').click()
  await expect(page.getByRole('heading', { name: 'Your post has been scheduled' })).toBeFocused()
  await expect(cards(page)).toContainText(words)
}

test('a member posts a link, and then a video and a document', async ({ page }) => {
  await openFeed(page, 'member')
  await compose(page, 'Worth your while.')
  await page.getByLabel('Type Your Link').fill('fieldnotes.example/why-clients-stay')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('button', { name: /^Why clients stay/ })).toBeVisible()
  await expectAccessible(page)
  await submit(page, 'Worth your while.')

  await compose(page, 'In a hurry.')
  // Enter is not pressed this time: Submit follows while the address has just been typed, and the
  // card must still show the title of the linked page.
  await page.getByLabel('Type Your Link').fill('fieldnotes.example/why-clients-stay')
  await submit(page, 'Why clients stay')

  await button(page, 'Compose another').click()
  await commentField(page).fill('Meet our head of advice.')
  // Neither the name nor the type says that this is a video, so it has to be recognised by its
  // content. That the card can play it is the proof.
  await attach(page, file('clip', 'application/octet-stream', video()))
  await submit(page, 'Meet our head of advice.')
  await button(page, 'Play video').click()
  await expect(cards(page).locator('video')).toHaveJSProperty('paused', false)

  await button(page, 'Compose another').click()
  await commentField(page).fill('What to settle before you retire.')
  await attach(page, file('checklist.pdf', 'application/pdf', document()))
  await submit(page, 'What to settle before you retire.')
})

test('on a slow line, a document takes the place of a link, and a post that is left while it is sent is there once', async ({
  page,
}) => {
  await openFeed(page, 'member')
  await compose(page, 'Bring this along.')
  // The document is read in less time.
  await slowDown(page, 3)
  // The link is still being looked up when the document is attached. Its late answer must not put
  // the link back in the document's place.
  await page.getByLabel('Type Your Link').fill('fieldnotes.example/why-clients-stay')
  await page.keyboard.press('Enter')
  await attach(page, file('checklist.pdf', 'application/pdf', document()))
  await expect(media(page)).toHaveAccessibleName('Remove: checklist.pdf')
  await slowDown(page, 1)
  await submit(page, 'checklist')

  await button(page, 'Compose another').click()
  await commentField(page).fill('Only once.')
  await page.getByLabel('Type Your Link').fill('fieldnotes.example/why-clients-stay')
  await button(page, 'Submit').click()
  // The form is left right after the click, without waiting for an answer. On the way back it must
  // show the confirmation, not the same post ready to be sent again.
  await page.getByRole('link', { name: 'Home' }).first().click()
  await compose(page)
  await expect(page.getByRole('heading', { name: 'Your post has been scheduled' })).toBeVisible()
  await expect(cards(page)).toContainText('Only once.')
})

test('a picture and a document that nobody could see are left out', async ({ page }) => {
  await openFeed(page, 'member')
  await compose(page)
  const { buffer } = await picture(page, 'red')
  // 64 hexadecimal digits make 32 bytes, the length of the /O and /U entries in this kind of
  // encryption.
  const key = '0'.repeat(64)
  // A bare PDF without pages, whose /Encrypt entry in the trailer marks it as protected by a
  // password.
  const locked = Buffer.from(`%PDF-1.4
1 0 obj << /Type /Catalog /Pages 2 0 R >> endobj
2 0 obj << /Type /Pages /Count 0 /Kids [] >> endobj
trailer << /Root 1 0 R /ID [<00> <00>] /Encrypt << /Filter /Standard /V 1 /R 2 /P -4 /O <${key}> /U <${key}> >> >>`)
  // The picture is cut after 40 bytes. A PNG's signature and header chunk take 8 + 25 = 33 of
  // them, so it starts like a proper picture but has no complete image data. The first PDF ends
  // after its version line.
  for (const [chosen, reason] of [
    [file('half.png', 'image/png', buffer.subarray(0, 40)), 'its file is damaged'],
    [file('half.pdf', 'application/pdf', Buffer.from('%PDF-1.7')), 'its file is damaged'],
    [file('locked.pdf', 'application/pdf', locked), 'it is protected by a password'],
  ] as const) {
    await attach(page, chosen)
    await expect(alertDialog(page)).toContainText(chosen.name)
    await expect(alertDialog(page)).toContainText(reason)
    // The alert has to be closed before the next file, or the next check could read the old
    // message.
    await button(page, 'OK').click()
  }
  await expect(media(page)).toHaveCount(0)
})

test('a member posts four pictures after cropping, labelling and moving one of them', async ({ page }) => {
  await openFeed(page, 'member')
  await compose(page, 'A day by the lake.')
  // Three pictures arrive together and the fourth by itself, so a later choice must add to the
  // earlier ones and not replace them. This makes gold.png number 4.
  await attach(page, [await picture(page, 'red'), await picture(page, 'green'), await picture(page, 'blue')])
  await attach(page, await picture(page, 'gold'))
  await button(page, 'Crop').click()
  await button(page, 'Square').click()
  await button(page, 'Apply').click()
  await button(page, 'Previous menu').click()
  await button(page, 'Text').click()
  await page.keyboard.type('Sunrise')
  await button(page, 'Previous menu').click()
  await button(page, 'Done').click()
  // The arrow key moves the picture itself from place 4 to 3. Its button gets a new name with the
  // new number and must keep the focus, so that the user can press the key again.
  await page.getByRole('button', { name: 'Edit picture 4: gold.png' }).press('ArrowLeft')
  await expect(page.getByRole('button', { name: 'Edit picture 3: gold.png' })).toBeFocused()
  await expectAccessible(page)
  await submit(page, 'A day by the lake.')
  await page.goto('/#!/main/shares/schedule')
  const post = cards(page).filter({ hasText: 'A day by the lake.' })
  await expect(post.getByRole('img', { name: 'Several pictures' })).toBeVisible()
})

test('an unfinished post survives a refusal, another page and a reload, and is finished from the drafts', async ({
  page,
}) => {
  const words = 'Words that took me an hour.'
  // Run after the refusal, after the visit to another page and after the reload: words and file
  // must both be there each time.
  const expectAll = async () => {
    await expect(commentField(page)).toHaveValue(words)
    await expect(media(page)).toHaveAccessibleName('Remove: virus.pdf')
  }
  await openFeed(page, 'member')
  await compose(page, words)
  // The bytes are those of the document that other tests post successfully, so it is the name that
  // brings about the refusal.
  await attach(page, file('virus.pdf', 'application/pdf', document()))
  await button(page, 'Submit').click()
  await expect(alertDialog(page)).toContainText('Failed Security Scan')
  await button(page, 'Okay').click()
  await expectAll()
  await page.getByRole('link', { name: 'Home' }).first().click()
  await expect(cards(page).first()).toBeVisible()
  // No words are passed, since filling the field would hide that the old ones had been lost.
  await compose(page)
  await expectAll()
  await page.reload()
  await expectAll()

  await media(page).click()
  await attach(page, [await picture(page, 'red'), await picture(page, 'green')])
  await button(page, 'Save Draft').click()
  await button(page, 'Go to drafts').click()
  await cards(page).filter({ hasText: words }).getByText('Edit & share').click()
  await button(page, 'Remove: red.png').click()
  await attach(page, [await picture(page, 'blue'), await picture(page, 'gold')])
  // The draft held red and green. Without red, and with blue and gold, three are left: 2 - 1 + 2.
  await expect(media(page)).toHaveCount(3)
  await button(page, 'Schedule').click()
  await expect(page).toHaveURL(/shares\/schedule/)
  await expect(cards(page).filter({ hasText: words })).toBeVisible()
})

test('the bar that leads back to an unfinished post covers no button at the end of a page', async ({ page }) => {
  // The window is low, so that the bar and the last card on the page compete for the same space.
  await page.setViewportSize({ width: 1280, height: 500 })
  await openFeed(page, 'member')
  await compose(page, 'Half a thought.')
  await page.goto('/#!/main/shares/draft')
  // Going to another hash doesn't load the page anew, so the reload makes the app start afresh
  // with the unfinished post in store.
  await page.reload()
  // The bar has to be there before the click, or the test would prove nothing. Playwright waits
  // until no other element would receive the click, so a covered button runs into the time limit.
  await expect(button(page, 'Continue')).toBeVisible()
  // The bar goes after half a minute.
  await cards(page).last().getByText('Edit & share').click({ timeout: 10_000 })
  await expect(modal(page)).toBeVisible()
})

test('a saved picture can be edited again, and "back" first leaves the tool, then the editor', async ({ page }) => {
  await openFeed(page, 'member')
  await compose(page, 'Two colours.')
  await attach(page, [await picture(page, 'red'), await picture(page, 'blue')])
  await submit(page, 'Two colours.')

  const pictures = page.getByRole('button', { name: /^Edit picture/ })
  // Leaves the editor open with the picture turned but not yet saved, so the callers can either
  // give the change up or confirm it.
  const turn = async () => {
    await pictures.first().click()
    await button(page, 'Orientation').click()
    await button(page, 'Rotate +90').click()
  }
  await cards(page).getByText('Edit & share').click()
  await turn()
  await page.goBack()
  await expect(button(page, 'Crop')).toBeVisible()
  // The browser leaves the page for a moment.
  await expect(page).toHaveURL(/compose/)
  // The second step back leaves the editor itself. It asks first, and OK gives up the turn made so
  // far.
  await page.goBack()
  await button(page, 'OK').click()
  await expect(button(page, 'Crop')).toHaveCount(0)
  await turn()
  await button(page, 'Done').click()
  await button(page, 'Update').click()
  await expect(modal(page)).toHaveCount(0)
  await cards(page).getByText('Edit & share').click()
  await expect(pictures.locator('img')).toHaveCount(2)
  // evaluateAll doesn't wait, and an image that hasn't loaded has a natural height of 0, so the
  // heights are polled.
  const heights = () =>
    pictures.locator('img').evaluateAll((images: HTMLImageElement[]) => images.map(image => image.naturalHeight))
  // A quarter turn makes the first picture 300 by 400, and the second stays 400 by 300. Had the
  // abandoned turn been kept as well, the two would add up to 180 degrees and the height would be
  // 300 again.
  await expect.poll(heights).toEqual([400, 300])
})

test('the link of a planned post is added, and removed over a reload', async ({ page }) => {
  // A locator is looked up afresh at each use, so it can be defined before the post exists and
  // still hold after a reload.
  const post = cards(page).filter({ hasText: 'Without a link.' })
  const field = page.getByLabel('Type Your Link')
  const update = async () => {
    await button(page, 'Update').click()
    await expect(modal(page)).toHaveCount(0)
  }
  await openFeed(page, 'member')
  await compose(page, 'Without a link.')
  await submit(page, 'Without a link.')
  await page.goto('/#!/main/shares/schedule')
  await post.getByText('Edit & share').click()
  await field.fill('Fieldnotes.example/why-clients-stay')
  await update()
  await expect(post).toContainText('Why clients stay')

  await post.getByText('Edit & share').click()
  await button(page, 'Remove').click()
  await expect(field).toBeVisible()
  // The removal has not been saved yet. When the form is opened again it must still offer the
  // empty link field, and not the link that the planned post has.
  await page.reload()
  await post.getByText('Edit & share').click()
  await expect(field).toBeVisible()
  await update()
  await expect(post).not.toContainText('Why clients stay')
  // The first check may be met by what the page remembers; after a reload the post comes from the
  // back end.
  await page.reload()
  await expect(post).not.toContainText('Why clients stay')
})

test('the upload of a large video shows its progress, and can be cancelled', async ({ page }) => {
  await openFeed(page, 'member')
  await compose(page, 'A long film.')
  // The 5 MiB added after the video make the upload last. At 2 ** 18 bytes a second, set below,
  // they take 5 * 2 ** 20 / 2 ** 18 = 20 seconds, which leaves time to see the progress and
  // cancel.
  await attach(page, file('film.mp4', 'video/mp4', Buffer.concat([video(), Buffer.alloc(5 * 2 ** 20)])))
  await expect(media(page)).toHaveCount(1)
  // The DevTools protocol is available in Chromium browsers alone. A throughput of -1 means no
  // limit.
  const network = await page.context().newCDPSession(page)
  const speed = { offline: false, latency: 0, downloadThroughput: -1, uploadThroughput: 2 ** 18 }
  await network.send('Network.emulateNetworkConditions', speed)
  await button(page, 'Submit').click()
  // The digit after the colon can't be 0, so the progress must really have moved on.
  await expect(page.getByLabel(/^Uploading: [1-9]/)).toBeVisible()
  await button(page, 'Cancel').click()
  await expect(button(page, 'Submit')).toBeEnabled()
  await expect(commentField(page)).toHaveValue('A long film.')
  // Cancelling must keep both words and video, as the same post is now sent at full speed without
  // being filled in again.
  await network.send('Network.emulateNetworkConditions', { ...speed, uploadThroughput: -1 })
  await submit(page, 'A long film.')
})
