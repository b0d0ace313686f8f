import { pageFields } from '@/articles/card/shown'
import type { CardItem } from '@/articles/types/CardItem'
import { canEdit, editPicture } from '@/picture-editor/editPicture'
import type { Format } from '@/platform/fileFormats'
import { inTurn } from '@/platform/inTurn'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { root } from '@/session/root'
import { updateSettings, user } from '@/session/UserData'
import { kindsOf, whileAdding, type Medium, type Post } from './Medium'
import { fetchPicture, findDamage, pictureSize, readVideo, recognise } from './readFile'
import { checkFiles, mediaTexts } from './rules/fileRules'
import { durationProblem, goesTo } from './rules/networkRules'

const removeFields = (share: CardItem, fields: (keyof CardItem)[]) => fields.forEach(field => delete share[field])

const videoFields = ['video', 'videoUrl', 'videoDuration', 'videoWidth', 'videoHeight'] as const

/** Without media, the post has no fields about them. */
function removeUnusedFields(post: Post) {
  const { share } = post
  removeFields(share, ['frontEndImagePreview'])
  if (kindsOf(post).length) return
  removeFields(share, [...videoFields, 'shareFormat', 'addedComposeMedia', 'addedImage', 'isUpload'])
  if (!share.Link) removeFields(share, ['Title', 'origTitle'])
}

// Links.

/** Removes the link, with everything that came from its page. */
export function removeLink(post: Post) {
  const { share } = post
  removeFields(share, [...pageFields, ...videoFields, 'isUpload', 'quotes', 'shareFormat'])
  share.Image = share.Images?.[0] ?? ''
  removeUnusedFields(post)
}

/** Videos and documents can't stand beside a link. Returns false when the user wants to keep the link. */
async function mayReplaceLink(post: Post, question: string): Promise<boolean> {
  if (!post.share.Link) return true
  const { cancel, yes } = langDoc.controller
  if (!(await confirmAlert(langDoc.compose.removeArtLinkTitle, question, noOrYes(cancel, yes)))) return false
  removeLink(post)
  return true
}

// Adding.

const newMedium = (file: File, { kind }: Pick<Format, 'kind'>): Medium => ({ id: crypto.randomUUID(), kind, file })

async function attachDocument(post: Post, medium: Medium) {
  if (!(await mayReplaceLink(post, langDoc.compose.pdfLinkErr))) return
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
  const problem = facts ? durationProblem(post.share, facts.duration) : mediaTexts().wrongKind
  if (problem) return showAlert(problem, undefined, medium.file.name)
  if (!(await mayReplaceLink(post, langDoc.compose.urlNotEmptyErrVid))) return
  const { duration: videoDuration, height: videoHeight, still, width: videoWidth } = facts!
  const shown = { video: true, videoDuration, videoWidth, videoHeight }
  Object.assign(post.share, { shareFormat: 'media', addedComposeMedia: true, ...shown })
  post.media.push({ ...medium, still })
}

/** Width divided by height: Instagram cuts pictures outside this range. */
const instagramRatios = [0.8, 1.91] as const
const MOST_PIXELS_ON_LINKEDIN = 36_000_000

/** Asks whether a chosen network may resize a picture; otherwise the picture is removed. */
async function checkSize(post: Post, { file, id, kind }: Medium) {
  const size = await pictureSize(file)
  // The user may have removed it meanwhile.
  if (!size || !post.media.some(medium => medium.id === id)) return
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

/** Attaches the files that a post can take. Alerts say why it can't take the others. */
export const attachFiles = (post: Post, files: File[]) => whileAdding(post, () => attach(post, files))

const attach = inTurn(async (post: Post, files: File[]) => {
  const { refused, taken } = checkFiles(await Promise.all(files.map(recognise)), kindsOf(post))
  const media: Medium[] = []
  for (const { file, format } of taken) {
    const damage = await findDamage(file, format.kind)
    if (damage) refused.set(damage, [...(refused.get(damage) ?? []), file.name])
    else media.push(newMedium(file, format))
  }
  for (const [reason, names] of refused) void showAlert(reason, undefined, names.join(', ') || undefined)
  const [first] = media
  if (first?.kind === 'document') return attachDocument(post, first)
  if (first?.kind === 'video') return attachVideo(post, first)
  // A single picture opens in the editor first.
  if (first?.kind === 'picture' && files.length === 1 && (await canEdit()))
    first.file = (await editPicture(first.file)) ?? first.file
  if (first) await attachPictures(post, media)
})

// Changing.

/** Edits a picture that isn't stored yet. */
export async function editMedium(post: Post, id: string) {
  const medium = post.media.find(medium => medium.id === id)!
  const file = await editPicture(medium.file)
  if (!file) return
  medium.file = file
  await checkSize(post, medium)
}

/**
 * Edits a picture that the server has stored. The server puts new files behind the stored ones: to keep the order, all
 * pictures from the edited one on are sent again.
 */
export async function editStored(post: Post, picture: string) {
  const { share } = post
  const { Images = [] } = share
  const index = Images.indexOf(picture)
  const stored = await whileLoading(() => Promise.all(Images.slice(index).map(fetchPicture))).catch(() => undefined)
  if (!stored) return void (root.errorObj = { message: 'noConnection' })
  const [opened, ...following] = stored
  const edited = await editPicture(opened!)
  if (!edited) return
  const media = [edited, ...following].map(file => newMedium(file, { kind: 'picture' }))
  share.Images = Images.slice(0, index)
  share.Image = share.Images[0] ?? ''
  post.media.unshift(...media)
  await checkSize(post, media[0]!)
}

export function moveMedium({ media }: Post, id: string, index: number) {
  const from = media.findIndex(medium => medium.id === id)
  if (index >= 0 && index < media.length) media.splice(index, 0, ...media.splice(from, 1))
}

export function removeMedium(post: Post, id: string) {
  post.media = post.media.filter(medium => medium.id !== id)
  removeUnusedFields(post)
}

/** Removes a picture that the server has stored with a draft. */
export function removeStored(post: Post, picture: string) {
  const { share } = post
  share.Images = share.Images?.filter(image => image !== picture)
  share.Image = share.Images?.[0] ?? ''
  removeUnusedFields(post)
}
