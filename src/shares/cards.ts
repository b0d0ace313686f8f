import { watch } from 'vue'
import { hasGoneOut } from '@/articles/card/share/shareState'
import { contentKey } from '@/articles/content/lists/identity'
import { heldArticles } from '@/articles/content/lists/state'
import type { Share } from '@/articles/types/Share'
import { currentlyDelegating } from '@/session/UserData'
import { givenComment, rememberComment } from './givenComments'
import { areLoaded, drafts, held, isOwnDraft, noteChange, published, recommended, scheduled } from './lists'

/** The fields that sharing adds to an article. */
const shareState = [
  ...(['shared', 'sURL', 'fts', 'draft', 'posted', 'postNow', 'compliantShareNow', 'delegateRec'] as const),
  ...(['date', 'time', 'postTime', 'slot', 'socialNetworks', 'socialNetworksShared', 'mediaIds', 'errorArr'] as const),
  ...(['checkCompliance', 'compliant', 'compliance', 'complianceEntId', 'compliantShareId'] as const),
  ...(['preCheckDisposition', 'policyViolations', 'edited', 'networkSuggestedCompleted'] as const),
] satisfies (keyof Share)[]

/** The fields of a post that come from the page of its link. */
export const pageFields = [
  ...(['Link', 'TrackLink', 'Domain', 'lang'] as const),
  ...(['Title', 'origTitle', 'Description', 'Content'] as const),
] satisfies (keyof Share)[]

/** Gives a record the state of a share. */
function showShare(record: Share, share: Share) {
  rememberComment(record)
  copyShareState(record, share)
  record.comment = share.comment
}

/** Shows an article whose share is gone as it was before. What the user wrote for the share goes as well. */
export function showUnshared(record: Share) {
  record.comment = givenComment(record)
  copyShareState(record)
}

function copyShareState(record: Share, share: Partial<Share> = {}) {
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

/** All records of a share: in the lists, on the cards of its article, and the given one. */
export const recordsOf = (share: Share): Share[] => [
  ...entriesOf(share),
  ...heldArticles().filter(isSame(share)),
  share,
]

export function removeFromLists(share: Share, except?: (typeof lists)[number]) {
  noteChange()
  for (const list of lists) if (list !== except) held[list] = held[list].filter(other => !isSame(share)(other))
}

/** Shows a saved share on every screen that has it. `card` is the record that it was made from. */
export function showSaved(saved: Share, card?: Share) {
  const list = listFor(saved)
  removeFromLists(saved, list)
  if (!held[list].some(isSame(saved))) held[list].push({ ...saved })

  for (const record of [...entriesOf(saved), ...(card ? [card] : [])]) {
    showShare(record, saved)
    // The link may have been removed.
    if (saved.composed) for (const field of pageFields) delete record[field]
    Object.assign(record, saved)
  }
}

/** Each article shows its planned share, or else the latest that was published, or a draft. */
export function followLists(articles = heldArticles() as Share[]) {
  const proposed = currentlyDelegating() ? recommended.value : []
  const shares = new Map<string | undefined, Share>()
  for (const share of [...scheduled.value, ...proposed, ...published.value, ...drafts.value.filter(isOwnDraft)])
    for (const key of [contentKey(share), share.sURL]) if (!shares.has(key)) shares.set(key, share)

  for (const article of articles) {
    const share = shares.get(contentKey(article)) ?? (article.shared && shares.get(article.sURL))
    if (share) {
      showShare(article, share)
      // There is a share for each network. Their list is the place to change them.
      article.networkSuggestedCompleted = share.networkSuggested && !hasGoneOut(share)
    }
    // The lists only have the latest of what was published.
    else if (article.shared && areLoaded() && !hasGoneOut(article)) showUnshared(article)
  }
}
watch([scheduled, recommended, published, drafts], () => followLists())
