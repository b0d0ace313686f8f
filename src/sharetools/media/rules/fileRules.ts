import { endingOf, formats, maxBytes, type Format, type MediaKind } from '@/platform/fileFormats'
import { langDoc } from '@/session/LangService'
import { showImageUpload, user } from '@/session/UserData'
import { fillText } from '@/texts/fillText'

/** A file that somebody has chosen; without a format, it is none that a post can have. */
export interface Chosen {
  file: File
  format?: Format
}

/** The kinds that the person may attach. */
export function allowedKinds(): MediaKind[] {
  const { entTools } = user.settings
  return [
    ...(showImageUpload() ? (['picture', 'gif'] as const) : []),
    ...(!entTools || entTools.allowFrontendPdfCompose ? (['document'] as const) : []),
    ...(!entTools || entTools.allowFrontendVideoCompose ? (['video'] as const) : []),
  ]
}

/** How one speaks of those kinds: to add them, and to refuse others or too many. */
export function mediaWords(): { add: string; wrongKind: string; mixed: string } {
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

/** Says whether a post with these media has room for another of their kind, or for a first one. */
export const hasRoom = (kinds: MediaKind[]) => kinds.every(kind => kind === 'picture') && kinds.length < MOST_PICTURES

/** Why a file whose content is of no format can't be attached: the usual words would only repeat what it is called. */
function unreadable({ name }: File): string {
  const ending = endingOf(name)
  const isCalled = formats.some(({ endings, kind }) => allowedKinds().includes(kind) && endings.includes(ending))
  return isCalled ? fillText(langDoc.compose.otherContent, { '[type]': ending.toUpperCase() }) : mediaWords().wrongKind
}

/** Sorts out which files a post can take. Each reason against others comes with their names, or for all with none. */
export function sortOut(chosen: Chosen[], attached: MediaKind[]) {
  const { compose, controller } = langDoc
  const { mixed, wrongKind } = mediaWords()
  const allowed = allowedKinds()
  const none = (reason: string) => ({ taken: [], refused: new Map<string, string[]>([[reason, []]]) })

  const kinds = chosen.flatMap(({ format }) => format?.kind ?? [])
  const [kind] = kinds
  if (new Set([...attached, ...kinds]).size > 1 || kinds.length > MOST_PICTURES) return none(mixed)
  if (kinds.length > 1 && kind && kind !== 'picture' && allowed.includes(kind))
    return none(
      { gif: compose.multipleGifErr, video: compose.multipleVideoErr, document: compose.multiplePdfErr }[kind],
    )

  const tooLarge: Record<MediaKind, string> = {
    picture: controller.invalidImageSize,
    gif: controller.invalidImageSize,
    video: compose.videoFileSizeErr,
    document: compose.pdfFileSizeErr,
  }
  const taken: Required<Chosen>[] = []
  const refused = new Map<string, string[]>()
  for (const { file, format } of chosen) {
    const reason = !format
      ? unreadable(file)
      : !allowed.includes(format.kind)
        ? wrongKind
        : file.size > maxBytes[format.kind]
          ? tooLarge[format.kind]
          : !hasRoom([...attached, ...taken.map(({ format }) => format.kind)]) && mixed
    if (reason) refused.set(reason, [...(refused.get(reason) ?? []), file.name])
    else taken.push({ file, format: format! })
  }
  return { taken, refused }
}
