/*
 * Checks which files a post accepts, what it tells the user about the others, and which fields of
 * the share come and go with the media. Files are made up from a few first bytes, passed to
 * attachFiles, and judged by the names left in `post.media` and by the popups. Decoding is
 * replaced by stubs, for which a name that begins with “damaged” stands for an unreadable file.
 * `post` is made anew before each test, and the pictures' size can be set per test. The last tests
 * call the networks' rules directly.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { maxBytes } from '@/platform/fileFormats'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { loadSettings, user } from '@/session/UserData'
import { langLib } from '@/texts'
import { signInAs } from '@server/testing'
import { startEditing, type Editing } from '../editing'
import { attachFiles, removeMedium, removeStored } from './attach'
import { contentProblem, durationProblem } from './rules/networkRules'

const { compose, controller, documentViewer, pictureEditor } = langLib.EN
let post: Editing

// Only a browser can read pictures and documents.
const canRead = async ({ name }: File) => !name.startsWith('damaged')
// vi.mock is moved above the imports, yet `canRead` may be declared outside of it: it is read only
// when a document is opened, and by then it has its value.
vi.mock('@/ui/documents/openDocument', () => ({
  openDocument: async (file: File) => ((await canRead(file)) ? { close() {} } : 'broken'),
}))
const stubPictures = (width: number, height: number) =>
  vi.stubGlobal('createImageBitmap', async (file: File) => {
    // A rejection, as a browser gives for a picture it can't decode.
    if (!(await canRead(file))) throw new Error()
    return { width, height, close() {} }
  })

beforeEach(async () => {
  // Needed before each test, since afterEach removes the stub and a test may have set another
  // size.
  stubPictures(1000, 1000)
  await signInAs('member')
  await setInitLang()
  await allTexts()
  await loadSettings()
  post = startEditing({ auid: '1', composed: true, Images: [] }, { list: 'compose' })
})

/**
 * One character stands for one byte, so charCodeAt gives the values to write.
 */
const starts = { jpg: '\xff\xd8\xff', png: '\x89PNG\r\n', gif: 'GIF89a', pdf: '%PDF-1.7', heic: '\0\0\0\x18ftypheic' }

/** A file with the first bytes of this kind. */
function file(name: string, kind = name.split('.')[1] as keyof typeof starts, size = 20) {
  // The rest stays zero. `size` must not be smaller than the kind's first bytes, or `set` throws;
  // the default of 20 is enough for all of them.
  const content = new Uint8Array(size)
  // An ending without an entry, such as txt, gives a file of zeros that matches no kind.
  content.set(Array.from(starts[kind] ?? '', sign => sign.charCodeAt(0)))
  return new File([content], name)
}
const files = (names: string) => names.split(' ').map(name => file(name))

const told = () => popups.map(({ title, body }) => `${title}: ${body}`)
const names = () => post.media.map(({ file }) => file.name).join(' ')

test('the first bytes of a file tell its kind; its name gets the right ending', async () => {
  // The kind is passed for photo.JPG because the lookup by ending is case-sensitive. Two files at
  // once also keep the picture editor closed, which attachFiles opens for a single picture.
  await attachFiles(post, [file('scan.pdf', 'png'), file('photo.JPG', 'jpg')])
  expect(names()).toBe('scan.png photo.JPG')
  expect(post.media.map(({ file }) => file.type)).toEqual(['image/png', 'image/jpeg'])
  expect(post.share.addedComposeMedia).toBe(true)
})

test('a file that is only named like a picture is refused', async () => {
  await attachFiles(post, [new File(['Some words.'], 'photo.jpg')])
  expect([names(), told()]).toEqual(['', [`photo.jpg: ${compose.otherContent.replace('[type]', 'JPG')}`]])
})

test('damaged files are left out', async () => {
  await attachFiles(post, files('a.png damaged.jpg damaged.png'))
  // Both names stand in one popup, since refusals are grouped by their reason.
  expect([names(), told()]).toEqual(['a.png', [`damaged.jpg, damaged.png: ${pictureEditor.broken}`]])
  // The picture has to go first: beside it, the document would be refused for mixing kinds before
  // anyone looked for damage.
  removeMedium(post, post.media[0]!.id)
  await attachFiles(post, files('damaged.pdf'))
  expect([names(), told()[1]]).toEqual(['', `damaged.pdf: ${documentViewer.broken}`])
})

// Four pictures are the limit. Five at once are all refused, but after three, the first of two
// more is still taken. Mixed kinds are refused as a whole, whereas files of an unsupported type
// are left out singly: of a.png, b.heic, c.txt and d.png, the two pictures remain, with one popup
// for the other two.
test.each<[had: string, chosen: string, has: string, told: string[]]>([
  ['', 'a.png b.png c.png d.png', 'a.png b.png c.png d.png', []],
  ['', 'a.png b.png c.png d.png e.png', '', [compose.imgPdfVidMultipleFormatErr]],
  ['a.png b.png c.png', 'd.png e.png', 'a.png b.png c.png d.png', [compose.imgPdfVidMultipleFormatErr]],
  ['', 'a.png b.pdf', '', [compose.imgPdfVidMultipleFormatErr]],
  ['a.png b.png', 'c.gif', 'a.png b.png', [compose.imgPdfVidMultipleFormatErr]],
  ['', 'a.pdf b.pdf', '', [compose.multiplePdfErr]],
  ['', 'a.gif b.gif', '', [compose.multipleGifErr]],
  ['a.pdf', 'b.png c.png', 'a.pdf', [compose.imgPdfVidMultipleFormatErr]],
  ['', 'a.png b.heic c.txt d.png', 'a.png d.png', [compose.pdfImgVidFileTypeErr]],
])('to a post with “%s”, “%s” is added: “%s”', async (had, chosen, has, reasons) => {
  // Splitting an empty text gives one empty name, which would become a file, so the call is
  // skipped.
  if (had) await attachFiles(post, files(had))
  await attachFiles(post, files(chosen))
  expect([names(), popups.map(({ body }) => body)]).toEqual([has, reasons])
})

test.each([
  ['gif', maxBytes.gif, controller.invalidImageSize],
  ['pdf', maxBytes.document, compose.pdfFileSizeErr],
] as const)('a %s can have %i bytes at most', async (kind, most, reason) => {
  // One byte more than the limit is refused, and exactly the limit is accepted below.
  await attachFiles(post, [file(`a.${kind}`, kind, most + 1)])
  expect([names(), told()]).toEqual(['', [`a.${kind}: ${reason}`]])
  await attachFiles(post, [file(`b.${kind}`, kind, most)])
  expect(names()).toBe(`b.${kind}`)
})

test('a kind that the organisation doesn’t allow is refused, with a text that names the allowed kinds', async () => {
  // Changes the shared settings; beforeEach loads them again for the next test.
  user.settings.entTools!.allowFrontendPdfCompose = false
  user.settings.entTools!.allowFrontendVideoCompose = false
  await attachFiles(post, files('a.pdf'))
  expect(told()).toEqual([`a.pdf: ${compose.imgFileTypeErr}`])
})

test('a document replaces a link when the user agrees; removing it leaves no fields behind', async () => {
  Object.assign(post.share, { Link: 'https://a.example', Title: 'A page', Domain: 'a.example', Image: 'x' })
  const answer = async (yes: boolean) => {
    // Not awaited, because attachFiles itself waits for the answer to the question about the link.
    const done = attachFiles(post, files('a.pdf'))
    await vi.waitFor(() => expect(popups).toHaveLength(1))
    popups[0]!.close(yes)
    await done
  }
  await answer(false)
  // After a no, the document isn't added either: the question comes before any change to the post.
  expect([post.share.Link, names()]).toEqual(['https://a.example', ''])
  await answer(true)
  expect(post.share).toMatchObject({ shareFormat: 'pdf', Title: 'a' })
  expect([post.share.Link, names()]).toEqual([undefined, 'a.pdf'])

  removeMedium(post, post.media[0]!.id)
  // Title and shareFormat go because neither a link nor media are left. Image is already empty:
  // removing the link has set it to the first of the stored pictures, and there were none.
  expect([post.share.shareFormat, post.share.Title, post.share.Image]).toEqual([undefined, undefined, ''])
})

test('without its first picture, a draft shows the next one; without any, it has no fields about media', () => {
  Object.assign(post.share, {
    Images: ['1.png', '2.png'],
    Image: '1.png',
    addedComposeMedia: true,
    shareFormat: 'media',
  })
  // 2.png is still there, so the post keeps its media fields and Image moves on to it. Only the
  // second removal leaves no media and clears them.
  removeStored(post, '1.png')
  expect(post.share).toMatchObject({ Images: ['2.png'], Image: '2.png', addedComposeMedia: true })
  removeStored(post, '2.png')
  expect(post.share).toMatchObject({ Images: [], Image: '' })
  expect(post.share.addedComposeMedia).toBeUndefined()
})

afterEach(() => void vi.unstubAllGlobals())

// The limits themselves are allowed: 1080 / 1350 is 0.8, while 1080 / 1360 rounds to 0.79 and 1920
// / 1000 is 1.92, above 1.91. For LinkedIn, 6000 × 6000 is exactly 36,000,000 pixels, and 6001 ×
// 6000 is 6,000 more.
test.each([
  [1080, 1350, 'IG|||1', 0],
  [1080, 1360, 'IG|||1', 1],
  [1920, 1000, 'IG|||1', 1],
  [1080, 1360, 'LinkedIn', 0],
  [6000, 6000, 'LinkedIn', 0],
  [6001, 6000, 'LinkedIn', 1],
])(
  'a picture of %i by %i pixels for %s raises %i questions; it is removed when the user says no',
  async (width, height, to, count) => {
    stubPictures(width, height)
    post.share.socialNetworks = { [to]: true }
    const done = attachFiles(post, files('a.png b.png'))
    // The pictures are checked one after the other, so one popup is open at a time. The first
    // answer is no and removes a.png; the second is yes and keeps b.png.
    for (let n = 0; n < 2 * count; n++) {
      await vi.waitFor(() => expect(popups).toHaveLength(1))
      popups[0]!.close(n > 0)
    }
    await done
    expect(names()).toBe(count ? 'b.png' : 'a.png b.png')
  },
)

test.each([
  [2.4, 'LinkedIn', 'LinkedIn'],
  [2.4, '', ''],
  [141, 'LinkedIn Twitter', 'Twitter'],
  [599.4, 'IG|||1 Facebook|||1 LinkedIn', ''],
  [599.5, 'IG|||1 Facebook|||1 LinkedIn', 'IG, Facebook, LinkedIn'],
])('a video of %f seconds for %s is refused for “%s”', (seconds, to, refusing) => {
  const socialNetworks = Object.fromEntries(to.split(' ').map(target => [target, !!target]))
  const problem = `Error: ${compose.videoUploadError.durationError.msg1.replace('NETWORK', refusing)}`
  // Without a refusing network, this expects an empty text and not undefined.
  expect(durationProblem({ auid: '1', socialNetworks }, seconds)).toBe(refusing && problem)
})

test('a video that is too long for X doesn’t go there later either', () => {
  // The video is stored already and `media` is empty, so the rule has to go by the duration kept
  // in the share.
  const share = { auid: '1', shared: true, video: true, videoUrl: '/v.mp4', videoDuration: 200 }
  const problemOn = (target: string) =>
    contentProblem({ media: [], share: { ...share, socialNetworks: { [target]: true } } })
  expect([problemOn('Twitter')?.code, problemOn('LinkedIn')]).toEqual(['video', undefined])
})
