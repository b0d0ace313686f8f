import { setArticlePosition } from '@/articles/content/Articles'
import { savedId } from '@/articles/content/shares'
import { chosenTargets } from '@/articles/targetKeys'
import type { CardItem } from '@/articles/types/CardItem'
import type { Share } from '@/articles/types/Share'
import { toDate } from '@/ui/format/dates'
import { minutesToUTC, slotOf } from '@/ui/format/schedule'
import { isEdited, storedComment } from './comment'

/** Where the card stood in the feed. */
export interface Place {
  position?: number
  /** The position of the share made before. */
  previousPosition?: number
  filter?: string
}

type Fields = (keyof CardItem)[]

/** Copies a share, except these fields. */
export const without = (share: CardItem, fields: Fields): CardItem =>
  Object.fromEntries(Object.entries(share).filter(([field]) => !fields.includes(field as keyof CardItem))) as CardItem

// Fields that aren't sent:
const ofPage: Fields = ['running', 'showVideo', 'commentBox', 'MLTLink']
const ofFirstSteps: Fields = ['readOnlyTooltip', 'showOnboardingTooltip']
const setByServer: Fields = ['errorArr', 'socialData']
/** They are only left out when the article is bookmarked, suggested or from the organisation. */
const setByList: Fields = ['suggested', 'bookmarked', 'fromClient', 'clicks', 'userClicks', 'orgClicks', 'readOnly']

const isPdf = ({ name, type }: File) => type === 'application/pdf' || /\.pdf$/i.test(name)

/** A document is sent alone. */
export function filesToSend(files: File[] = []): File[] {
  const document = files.find(isPdf)
  return document ? [document] : files
}

/** By which a file is recognised in a later try. */
export const signsOf = (files?: File[]) => filesToSend(files).map(({ name, size }) => `${name} ${size}`)

function uploaded(files: File[]): Partial<Share> {
  if (!files.length) return {}
  return isPdf(files[0]!) ? { shareFormat: 'pdf', isUpload: true } : { addedImage: true }
}

const formatOf = ({ Link }: Share) => (!Link ? 'media' : /\.pdf$/i.test(Link) ? 'pdf' : 'article')

/**
 * A share as it is sent. `given` is the comment that it had before the user's changes. With its id, the server changes a
 * share; without, it makes a new one.
 */
export function prepare(share: CardItem, given: string | undefined, files: File[], place: Place): Share {
  const { bookmarked, forceScheduleDate, fromClient, postTime, suggested } = share
  const moment = toDate(postTime)
  const sURL = savedId(share)
  const isOffered = bookmarked || suggested || fromClient
  const sent: CardItem = {
    ...without(share, [...ofPage, ...ofFirstSteps, ...setByServer, ...(isOffered ? setByList : [])]),
    ...(moment ? slotOf(moment) : { date: undefined, time: undefined }),
    currentTimeZone: minutesToUTC(),
    comment: storedComment(share),
    edited: share.edited || isEdited(share, given) || undefined,
    sURL,
    fts: sURL ? false : undefined,
    shared: true,
    ...uploaded(files),
  }
  if (!sent.position) setArticlePosition(sent, place.position ?? '', place.previousPosition, place.filter)
  if (!chosenTargets(share).some(target => target.includes('LinkedIn'))) sent.linkedinMentions = []
  // With a date in the past, the server would publish the share at once.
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
