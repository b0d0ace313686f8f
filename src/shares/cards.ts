import { toRaw } from 'vue'
import { hasGoneOut } from '@/articles/card/share/shareState'
import { sameArticle } from '@/articles/content/lists/identity'
import { heldArticles } from '@/articles/content/lists/state'
import type { Share } from '@/articles/types/Share'
import { held, isOwnDraft, noteChange, whenLoaded } from './lists'

/** The fields that sharing adds to an article. */
const shareState = [
  ...(['shared', 'sURL', 'fts', 'draft', 'posted', 'postNow', 'compliantShareNow', 'delegateRec'] as const),
  ...(['date', 'time', 'postTime', 'slot', 'socialNetworks', 'socialNetworksShared', 'mediaIds', 'errorArr'] as const),
  ...(['checkCompliance', 'compliant', 'compliance', 'complianceEntId', 'compliantShareId'] as const),
  ...(['preCheckDisposition', 'policyViolations', 'edited'] as const),
] satisfies (keyof Share)[]

/** The fields of a post that come from the page of its link. */
export const pageFields = [
  ...(['Link', 'TrackLink', 'Domain', 'lang'] as const),
  ...(['Title', 'origTitle', 'Description', 'Content'] as const),
] satisfies (keyof Share)[]

/** Gives a record the state of a share. Without a share, the record shows an article that isn't shared. */
export function copyShareState(record: Share, share: Partial<Share> = {}) {
  const { articleSharedCounts: counts } = record
  const next = Object.fromEntries(shareState.filter(field => field in share).map(field => [field, share[field]]))
  for (const field of shareState) delete record[field]
  Object.assign(record, next)
  if (counts?.scheduledAt) record.articleSharedCounts = { ...counts, scheduledAt: share.postTime }
}

const lists = ['shares', 'history', 'recommended', 'draft'] as const

function listFor({ draft, delegateRec, posted, postNow }: Share): (typeof lists)[number] {
  if (draft) return 'draft'
  if (delegateRec) return 'recommended'
  return posted || postNow ? 'history' : 'shares'
}

const isSame = (share: Share) => (other: Share) => other.sURL === share.sURL

/** The records of a share in the account's lists. */
export const entriesOf = (share: Share) =>
  [...lists.flatMap(list => held[list]), ...(held.chosenDays ?? [])].filter(isSame(share))

/** The records of a share outside those lists: cards of its article in the feed, and the given record itself. */
export function cardsOf(share: Share): Share[] {
  const cards = heldArticles().filter(isSame(share))
  const known = [...cards, ...entriesOf(share)].some(record => toRaw(record) === toRaw(share))
  return known ? cards : [...cards, share]
}

export function removeFromLists(share: Share, except?: (typeof lists)[number]) {
  noteChange()
  for (const list of lists) if (list !== except) held[list] = held[list].filter(other => !isSame(share)(other))
}

/** Its card may show this share: the article isn't shared yet, or an earlier share of it has gone out. */
const isOpenFor = (saved: Share, article: Share) => !article.shared || (!saved.draft && hasGoneOut(article))

/** Shows a saved share on every screen that has it. `card` is the record that it was made from. */
export function showSaved(saved: Share, card?: Share) {
  const list = listFor(saved)
  removeFromLists(saved, list)
  if (!held[list].some(isSame(saved))) held[list].push({ ...saved })

  for (const record of [...entriesOf(saved), ...(card ? [card] : [])]) {
    copyShareState(record, saved)
    // The link may have been removed.
    if (saved.composed) for (const field of pageFields) delete record[field]
    Object.assign(record, saved)
  }
  if (saved.draft && !isOwnDraft(saved)) return
  for (const article of heldArticles())
    if (article.sURL === saved.sURL || (isOpenFor(saved, article) && sameArticle(article, saved))) {
      copyShareState(article, saved)
      article.comment = saved.comment
    }
}

/** After a share has left its list, the cards of its article show another planned share or draft, if there is one. */
export function showOtherShare(gone: Share) {
  const other = [...held.shares, ...held.draft.filter(isOwnDraft)].find(
    share => !isSame(gone)(share) && sameArticle(share, gone),
  )
  for (const article of heldArticles()) {
    if (!sameArticle(article, gone) || (article.shared && !isSame(gone)(article))) continue
    delete (article as Share).networkSuggestedCompleted
    if (!other) continue
    copyShareState(article, other)
    article.comment = other.comment
  }
}

/** For a card whose share was deleted elsewhere. What the user wrote for it goes as well. */
export function showUnshared(record: Share) {
  if (record.edited) record.comment = ''
  copyShareState(record)
}

const isAsIn = (article: Share, share: Share) =>
  [...shareState, 'comment' as const].every(field => JSON.stringify(article[field]) === JSON.stringify(share[field]))

/** Articles show what has become of their shares elsewhere. */
function followLists() {
  const open = [...held.shares, ...held.recommended, ...held.draft.filter(isOwnDraft)]
  const byId = new Map([...open, ...held.history].map(share => [share.sURL, share]))
  for (const article of heldArticles() as Share[]) {
    if (article.running || !article.auid) continue
    const isShared = !!article.shared && !!article.sURL
    const share = isShared ? byId.get(article.sURL) : open.find(other => sameArticle(other, article))
    if (share && !isAsIn(article, share)) {
      copyShareState(article, share)
      article.comment = share.comment
    } else if (!share && isShared && !hasGoneOut(article)) showUnshared(article)
  }
}
whenLoaded.push(followLists)
