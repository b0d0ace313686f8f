import { setArticlePosition } from '@/articles/content/Articles'
import type { CardItem } from '@/articles/types/CardItem'
import type { Share } from '@/articles/types/Share'
import { toDate } from '@/ui/format/dates'
import { minutesToUTC } from '@/ui/format/schedule'
import { isEdited, storedComment } from './comment'

/** Where a card stood, and in which view of the feed. */
export interface Place {
  position?: number
  /** That of the share made before. */
  previousPosition?: number
  filter?: string
}

/** A copy that lacks some fields. */
export const without = <T extends object>(record: T, fields: string[]) =>
  Object.fromEntries(Object.entries(record).filter(([field]) => !fields.includes(field))) as T

/** What belongs to the page, or is the server's to tell. */
const unsent = `loading running showVideo commentBox readOnlyTooltip showOnboardingTooltip MLTLink errorArr
  socialData`.split(/\s+/)

/** What a list tells about the articles that it offers. */
const ofItsList = 'suggested bookmarked fromClient clicks userClicks orgClicks readOnly'.split(' ')

const isPdf = ({ name, type }: File) => type === 'application/pdf' || /\.pdf$/i.test(name)

/** A document goes alone. */
export function filesToSend(files: File[] = []): File[] {
  const document = files.find(isPdf)
  return document ? [document] : files
}

function uploaded(files: File[]): Partial<Share> {
  if (!files.length) return {}
  return isPdf(files[0]!) ? { shareFormat: 'pdf', isUpload: true } : { addedImage: true }
}

const formatOf = ({ Link }: Share) => (!Link ? 'media' : /\.pdf$/i.test(Link) ? 'pdf' : 'article')

/** A share as it travels. `original` is the record that it's an edited copy of. */
export function prepare(share: CardItem, original: Share | undefined, files: File[], place: Place): Share {
  const { bookmarked, forceScheduleDate, fromClient, socialNetworks = {}, suggested } = share
  const isOffered = bookmarked || suggested || fromClient
  const sent: CardItem = {
    ...without(share, isOffered ? [...unsent, ...ofItsList] : unsent),
    currentTimeZone: minutesToUTC(),
    comment: storedComment(share),
    edited: share.edited || isEdited(share, original?.comment) || undefined,
    shared: true,
    ...uploaded(files),
  }
  if (!sent.position) setArticlePosition(sent, place.position ?? '', place.previousPosition, place.filter)
  if (!Object.keys(socialNetworks).some(key => socialNetworks[key] && key.includes('LinkedIn')))
    sent.linkedinMentions = []
  // The server would publish it at once.
  if ((toDate(forceScheduleDate)?.getTime() ?? 0) < Date.now()) delete sent.forceScheduleDate
  if (files.length) delete sent.frontEndImagePreview
  sent.shareFormat ||= formatOf(sent)
  return sent
}

const plainName = ({ name }: File) => name.replace(/[\s,]/g, '')

export function toForm(share: Share, files: File[]): FormData {
  const form = new FormData()
  form.append('article', JSON.stringify(share))
  for (const file of files) form.append('file', file, file.name)
  if (files.length) form.append('originalNameArr', files.map(plainName).join(','))
  else form.append('file', '')
  return form
}
