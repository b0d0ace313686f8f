import type { CardItem } from '@/articles/types/CardItem'
import { canEdit, editPicture } from '@/picture-editor/editPicture'
import type { Format } from '@/platform/fileFormats'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { root } from '@/session/root'
import { updateSettings, user } from '@/session/UserData'
import { kindsOf, whileAdding, type Medium, type Post } from './Medium'
import { fetchPicture, pictureSize, readVideo, recognise } from './readFile'
import { mediaWords, sortOut } from './rules/fileRules'
import { durationProblem, goesTo } from './rules/networkRules'

const without = (share: CardItem, fields: (keyof CardItem)[]) => fields.forEach(field => delete share[field])

const ofVideo = ['video', 'videoUrl', 'videoDuration', 'videoWidth', 'videoHeight'] as const

/** Once nothing is left of its media, a post says nothing of them any more. */
function settle(post: Post) {
  const { share } = post
  without(share, ['frontEndImagePreview'])
  if (kindsOf(post).length) return
  without(share, [...ofVideo, 'shareFormat', 'addedComposeMedia', 'addedImage', 'isUpload'])
  if (!share.Link) without(share, ['Title', 'origTitle'])
}

// Links.

/** Takes the link off a post, with all that its page brought along. */
export function removeLink(post: Post) {
  const { share } = post
  without(share, ['Link', 'origTitle', 'Title', 'Description', 'lang', 'Content', 'Domain', 'isUpload', ...ofVideo])
  share.Image = share.Images?.[0] ?? ''
  settle(post)
}

/** A video or a document takes the place of a link; says whether it may. */
async function replacesLink(post: Post, question: string): Promise<boolean> {
  if (!post.share.Link) return true
  const { cancel, yes } = langDoc.controller
  if (!(await confirmAlert(langDoc.compose.removeArtLinkTitle, question, noOrYes(cancel, yes)))) return false
  removeLink(post)
  return true
}

// Adding.

const newMedium = (file: File, { kind }: Pick<Format, 'kind'>): Medium => ({ id: crypto.randomUUID(), kind, file })

async function attachDocument(post: Post, medium: Medium) {
  if (!(await replacesLink(post, langDoc.compose.pdfLinkErr))) return
  const Title = medium.file.name.replace(/\.pdf$/i, '')
  Object.assign(post.share, { shareFormat: 'pdf', Title, origTitle: Title })
  post.media.push(medium)
  const { msg } = user.settings
  if (!msg || msg.pdfExtract) return
  void showAlert(langDoc.compose.pdfImageExtract)
  void updateSettings('msgUpdate', ({ msg }) => (msg!.pdfExtract = true))
}

async function attachVideo(post: Post, medium: Medium) {
  const facts = await readVideo(medium.file)
  const problem = facts ? durationProblem(post.share, facts.duration) : mediaWords().wrongKind
  if (problem) return showAlert(problem, undefined, medium.file.name)
  if (!(await replacesLink(post, langDoc.compose.urlNotEmptyErrVid))) return
  const { duration: videoDuration, height: videoHeight, still, width: videoWidth } = facts!
  const shown = { video: true, videoDuration, videoWidth, videoHeight }
  Object.assign(post.share, { shareFormat: 'media', addedComposeMedia: true, ...shown })
  post.media.push({ ...medium, still })
}

/** The narrowest and the widest picture that Instagram shows whole, as width by height. */
const instagramRatios = [0.8, 1.91] as const
const MOST_PIXELS_ON_LINKEDIN = 36_000_000

/** Asks about a picture that a chosen network will resize, and takes it off again when the person doesn't want that. */
async function checkSize(post: Post, { file, id, kind }: Medium) {
  const size = await pictureSize(file)
  if (!size) return
  const { btnCancel, btnOk } = langDoc.controller
  const { resinzingMsg, resinzingMsgLi, resizingTitle } = langDoc.compose
  const ratio = Math.round((size.width / size.height) * 100) / 100
  const [narrowest, widest] = instagramRatios
  const questions = [
    kind === 'picture' && (ratio < narrowest || ratio > widest) && goesTo(post.share, 'IG') && resinzingMsg,
    size.width * size.height > MOST_PIXELS_ON_LINKEDIN && goesTo(post.share, 'LinkedIn') && resinzingMsgLi,
  ]
  for (const question of questions)
    if (question && !(await confirmAlert(resizingTitle, question, noOrYes(btnCancel, btnOk))))
      return removeMedium(post, id)
}

async function attachPictures(post: Post, media: Medium[]) {
  post.media.push(...media)
  post.share.addedComposeMedia = true
  for (const medium of media) await checkSize(post, medium)
}

let last: Promise<unknown> = Promise.resolve()

/** Attaches the files that a post can take, after those that were chosen before. The person hears why not the others. */
export const attachFiles = (post: Post, files: File[]) =>
  whileAdding(post, () => {
    const turn = last.then(() => attach(post, files))
    last = turn.catch(() => {})
    return turn
  })

async function attach(post: Post, files: File[]) {
  const { refused, taken } = sortOut(await Promise.all(files.map(recognise)), kindsOf(post))
  for (const [reason, names] of refused) void showAlert(reason, undefined, names.join(', ') || undefined)
  const media = taken.map(({ file, format }) => newMedium(file, format))
  const [first] = media
  if (first?.kind === 'document') return attachDocument(post, first)
  if (first?.kind === 'video') return attachVideo(post, first)
  // A picture that comes alone is looked at first, where that is possible.
  if (first?.kind === 'picture' && files.length === 1 && (await canEdit()))
    first.file = (await editPicture(first.file)) ?? first.file
  if (first) await attachPictures(post, media)
}

// Changing.

/** Opens the picture editor on a picture, which comes back in its place. */
export async function editMedium(post: Post, id: string) {
  const medium = post.media.find(medium => medium.id === id)!
  const file = await editPicture(medium.file)
  if (!file) return
  medium.file = file
  await checkSize(post, medium)
}

/**
 * The same for a picture that the server keeps. It puts new files behind those that it has: what follows the edited
 * picture is sent once more, so that all stay in their order.
 */
export async function editStored(post: Post, picture: string) {
  const { share } = post
  const { Images = [] } = share
  const place = Images.indexOf(picture)
  const stored = await whileLoading(() => Promise.all(Images.slice(place).map(fetchPicture))).catch(() => undefined)
  if (!stored) return void (root.errorObj = { message: 'noConnection' })
  const [opened, ...following] = stored
  const edited = await editPicture(opened!)
  if (!edited) return
  const media = [edited, ...following].map(file => newMedium(file, { kind: 'picture' }))
  share.Images = Images.slice(0, place)
  share.Image = share.Images[0] ?? ''
  post.media.unshift(...media)
  await checkSize(post, media[0]!)
}

/** Moves a picture to another place among those that were attached. */
export function moveMedium({ media }: Post, id: string, place: number) {
  const from = media.findIndex(medium => medium.id === id)
  if (place >= 0 && place < media.length) media.splice(place, 0, ...media.splice(from, 1))
}

export function removeMedium(post: Post, id: string) {
  post.media = post.media.filter(medium => medium.id !== id)
  settle(post)
}

/** Takes a picture off that the server keeps with a draft. */
export function removeStored(post: Post, picture: string) {
  const { share } = post
  share.Images = share.Images?.filter(image => image !== picture)
  share.Image = share.Images?.[0] ?? ''
  settle(post)
}
