import { toRaw } from 'vue'
import { sameArticle } from '@/articles/content/lists/identity'
import { heldArticles } from '@/articles/content/lists/state'
import type { Share } from '@/articles/types/Share'
import { held, noteChange } from './lists'

/** What a share adds to its article, and its next save or its removal may take away. */
const state = [
  ...(['shared', 'sURL', 'fts', 'draft', 'posted', 'postNow', 'compliantShareNow', 'delegateRec'] as const),
  ...(['date', 'time', 'postTime', 'slot', 'socialNetworks', 'socialNetworksShared', 'mediaIds', 'errorArr'] as const),
  ...(['checkCompliance', 'compliant', 'compliance', 'complianceEntId', 'compliantShareId'] as const),
  ...(['preCheckDisposition', 'policyViolations'] as const),
] satisfies (keyof Share)[]

/** Has a record stand as a share does; without one its article isn't shared any more. */
export function follow(record: Share, share: Partial<Share> = {}) {
  const { articleSharedCounts: counts } = record
  const next = Object.fromEntries(state.filter(field => field in share).map(field => [field, share[field]]))
  for (const field of state) delete record[field]
  Object.assign(record, next)
  if (counts?.scheduledAt) record.articleSharedCounts = { ...counts, scheduledAt: share.postTime }
}

const lists = ['shares', 'history', 'recommended', 'draft'] as const

/** The list in which the server keeps a share. */
function listFor({ draft, delegateRec, posted, postNow }: Share): (typeof lists)[number] {
  if (draft) return 'draft'
  if (delegateRec) return 'recommended'
  return posted || postNow ? 'history' : 'shares'
}

const same = (share: Share) => (other: Share) => other.sURL === share.sURL

/** The account's own records of a share. */
export const entriesOf = (share: Share) =>
  [...lists.flatMap(list => held[list]), ...(held.chosenDays ?? [])].filter(same(share))

/** The cards that show a share besides: those of its article in the feed, and the record that somebody holds. */
export function cardsOf(share: Share): Share[] {
  const cards = heldArticles().filter(same(share))
  const known = [...cards, ...entriesOf(share)].some(record => toRaw(record) === toRaw(share))
  return known ? cards : [...cards, share]
}

/** Takes a share off every list but one. */
export function takeOff(share: Share, except?: (typeof lists)[number]) {
  noteChange()
  for (const list of lists) if (list !== except) held[list] = held[list].filter(other => !same(share)(other))
}

/** Shows a share as the server keeps it now on every screen that has it. `card` is the record that it was made from. */
export function showSaved(saved: Share, card?: Share) {
  const home = listFor(saved)
  takeOff(saved, home)
  if (!held[home].some(same(saved))) held[home].push({ ...saved })

  for (const record of [...entriesOf(saved), ...(card ? [card] : [])]) {
    follow(record, saved)
    Object.assign(record, saved)
  }
  for (const article of heldArticles())
    if (article.sURL === saved.sURL || (!article.shared && sameArticle(article, saved))) {
      follow(article, saved)
      article.comment = saved.comment
    }
}
