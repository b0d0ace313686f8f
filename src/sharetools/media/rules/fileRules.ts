import { endingOf, formats, maxBytes, type Format, type MediaKind } from '@/platform/fileFormats'
import { langDoc } from '@/session/LangService'
import { showImageUpload, user } from '@/session/UserData'
import { fillText } from '@/texts/fillText'

/** A file that the user has chosen. Without a format, it can't be attached. */
export interface Chosen {
  file: File
  format?: Format
}

export function allowedKinds(): MediaKind[] {
  const { entTools } = user.settings
  return [
    ...(showImageUpload() ? (['picture', 'gif'] as const) : []),
    ...(!entTools || entTools.allowFrontendPdfCompose ? (['document'] as const) : []),
    ...(!entTools || entTools.allowFrontendVideoCompose ? (['video'] as const) : []),
  ]
}

/** The texts that name the allowed kinds: on the button, and when files are refused. */
export function mediaTexts(): { add: string; wrongKind: string; mixed: string } {
  const { compose, shareTools } = langDoc
  const kinds = allowedKinds()
  const [pictures, documents, videos] = (['picture', 'document', 'video'] as const).map(kind => kinds.includes(kind))
  if (pictures && !documents && !videos)
    return { add: shareTools.addImage, wrongKind: compose.imgFileTypeErr, mixed: compose.imgMultipleFormatErr }
  if (documents && !pictures && !videos)
    return { add: shareTools.addPdf, wrongKind: compose.pdfFileTypeErr, mixed: compose.pdfMultipleFormatErr }
  if (pictures && !videos)
    return { add: shareTools.addImagePdf, wrongKind: compose.pdfImgFileTypeErr, mixed: compose.imgPdfMultipleFormatErr }
  if (pictures && !documents)
    return { add: shareTools.addImageVideo, wrongKind: compose.vidFileTypeErr, mixed: compose.imgVidMultipleFormatErr }
  return {
    add: shareTools.addImageVideoPdf,
    wrongKind: compose.pdfImgVidFileTypeErr,
    mixed: compose.imgPdfVidMultipleFormatErr,
  }
}

const MOST_PICTURES = 4

/** Whether another medium can be added to these. */
export const hasRoom = (kinds: MediaKind[]) => kinds.every(kind => kind === 'picture') && kinds.length < MOST_PICTURES

/** For a file that is named like an allowed kind, the usual text would say that this kind is allowed. */
function unknownFormat({ name }: File): string {
  const ending = endingOf(name)
  const isNamedLikeAllowed = formats.some(
    ({ endings, kind }) => allowedKinds().includes(kind) && endings.includes(ending),
  )
  return isNamedLikeAllowed
    ? fillText(langDoc.compose.otherContent, { '[type]': ending.toUpperCase() })
    : mediaTexts().wrongKind
}

/** The text that says why a file can't join these media; nothing when it can. */
function reasonAgainst({ file, format }: Chosen, attached: MediaKind[]): string | undefined {
  const { compose, controller } = langDoc
  if (!format) return unknownFormat(file)
  if (!allowedKinds().includes(format.kind)) return mediaTexts().wrongKind
  if (file.size > maxBytes[format.kind]) {
    if (format.kind === 'video') return compose.videoFileSizeErr
    return format.kind === 'document' ? compose.pdfFileSizeErr : controller.invalidImageSize
  }
  return hasRoom(attached) ? undefined : mediaTexts().mixed
}

/** The reason against all of these files together, if there is one. */
function reasonAgainstAll(chosen: Chosen[], attached: MediaKind[]): string | undefined {
  const { multipleGifErr, multiplePdfErr, multipleVideoErr } = langDoc.compose
  const kinds = chosen.flatMap(({ format }) => format?.kind ?? [])
  const [kind] = kinds
  if (new Set([...attached, ...kinds]).size > 1 || kinds.length > MOST_PICTURES) return mediaTexts().mixed
  if (kinds.length < 2 || !kind || kind === 'picture' || !allowedKinds().includes(kind)) return undefined
  return { gif: multipleGifErr, video: multipleVideoErr, document: multiplePdfErr }[kind]
}

/** `taken` can be attached. `refused` has the names of the other files by reason; no names mean all files. */
export function checkFiles(chosen: Chosen[], attached: MediaKind[]) {
  const taken: Required<Chosen>[] = []
  const refused = new Map<string, string[]>()
  const reason = reasonAgainstAll(chosen, attached)
  if (reason !== undefined) return { taken, refused: refused.set(reason, []) }

  for (const { file, format } of chosen) {
    const reason = reasonAgainst({ file, format }, [...attached, ...taken.map(({ format }) => format.kind)])
    if (reason !== undefined) refused.set(reason, [...(refused.get(reason) ?? []), file.name])
    else taken.push({ file, format: format! })
  }
  return { taken, refused }
}
