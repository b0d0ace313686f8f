import { chosenTargets, isNetwork, splitTarget, targetKey } from '@/articles/targetKeys'
import type { Share, ShareAnswer, Targets } from '@/articles/types/Share'
import { LINK_TOKEN } from '@/shares/linkToken'
import type { Form } from '../../form'
import { ownerFor, refuse } from '../../guard'
import * as is from '../../is'
import { bodyOf, parse } from '../../request'
import { slotOf } from '../../sample/shares/postingTimes'
import { textsFor } from '../../texts'
import { accountOf, area, perAccount, settingsOf, type Call } from '../../world'
import { beginReview } from './compliance'
import { existingShareOf, mayChange } from './existingShare'
import { nextFreeMoment } from './lists'
import { pendingProfiles } from './publishing'
import { reasonAgainst, refusal } from './refusals'
import { bareId, isDirect, listOf, newId, shareLists, sharesOf, storeShare } from './store'
import { attach, fileFault, withForm } from './uploads'

export const saving = area()

/** The client sends the share as JSON, beside the added files. */
function shareIn({ texts }: Form): Share | undefined {
  const sent = parse(texts.get('article') ?? '')
  return isShare(sent) ? sent : undefined
}

const text = is.optional(is.text)
const date = is.optional(is.nullable(is.date))

/** Checks the fields that the server reads. */
const isShare = is.record<Share>({
  artid: text,
  auid: text,
  cid: text,
  comment: text,
  Content: text,
  currentTimeZone: is.optional((value): value is number => is.number(value) && Math.abs(value) <= 900),
  Domain: text,
  forceScheduleDate: date,
  Image: text,
  Images: is.optional(is.listOf(is.text)),
  inActiveDate: date,
  Link: text,
  postTime: date,
  socialNetworks: is.optional(is.table),
  streamTitle: text,
  sURL: text,
  Title: text,
  videoUrl: text,
})

/** Only the server may set these fields. */
const serverFields =
  `posted socialNetworksShared mediaIds IGShortCodes shortCode errorArr socialData hitCount checkCompliance
  compliant compliance complianceEntId`.split(/\s+/)

function cleanShare(c: Call, sent: Share): Share {
  const share = Object.fromEntries(Object.entries(sent).filter(([key]) => !serverFields.includes(key))) as Share
  const { profile, uuid } = c.get('person')!.settings
  if (uuid !== settingsOf(c).uuid) {
    const { firstName, lastName, email } = profile!
    share.delegate = { firstName, lastName, email, id: uuid }
  }
  // The added space keeps HTML tags out.
  share.comment = sent.comment?.replace(/<(?=[a-z/!?])/gi, '< ')
  return share
}

/** Uses the article's fixed time, the user's choice or the next free time, but never a time after the article's end. */
function setPostTime(c: Call, share: Share, former?: Share) {
  const behindUTC = share.currentTimeZone ?? 0
  const settle = (moment: Date) => Object.assign(share, slotOf(moment, behindUTC), { postTime: moment.toISOString() })
  if (share.forceScheduleDate && !isDirect(share)) settle(new Date(share.forceScheduleDate))
  else if (share.postNow || isDirect(share)) settle(new Date())
  else if (!share.postTime) {
    // The time of a recommendation was only proposed.
    const agreed = former && !former.delegateRec && former.postTime
    settle(agreed ? new Date(agreed) : nextFreeMoment(c, behindUTC))
  }
  const last = share.inActiveDate && new Date(share.inActiveDate)
  if (last && new Date(share.postTime!) > last) settle(last)
}

const MOST_A_DAY = 25

function isDayFull(c: Call, share: Share, former?: Share) {
  const { shares, history } = shareLists(c)
  const sameDay = [...shares, ...history].filter(
    other => other !== former && !isDirect(other) && other.date === share.date,
  )
  return listOf(share) === 'shares' && sameDay.length >= MOST_A_DAY
}

/** Gives a share its short link, and puts that into its comment. */
function setShortLink(c: Call, share: Share, former?: Share) {
  const { sURLDomain = '' } = settingsOf(c)
  const copied = share.sURL && sURLDomain + share.sURL
  share.sURL = former?.sURL ?? newId()
  const link = sURLDomain + share.sURL
  for (const stale of [LINK_TOKEN, copied]) if (stale) share.comment = share.comment?.replaceAll(stale, link)
  if (share.Link && !isDirect(share)) share.TrackLink = link
}

/** Saves the share of a form for the account of the request, or answers why not. */
async function save(c: Call, form: Form): Promise<object> {
  const { files } = form
  const sent = shareIn(form)
  if (!sent) return refusal(c, 'InvalidShareData')
  const texts = textsFor(c)
  const forbidden = { valid: false, message: texts.errorModal.msg7, allowClose: true }
  const share = cleanShare(c, sent)
  const commentScrubbed = share.comment !== sent.comment || undefined
  if (!mayChange(c, share)) return forbidden

  const reason = reasonAgainst(c, share, files)
  if (reason) return refusal(c, reason, existingShareOf(c, share))
  for (const file of files) {
    const fault = await fileFault(file, texts)
    if (fault) return fault
  }
  await attach(c, share, files)

  const former = existingShareOf(c, share)
  if (former && !mayChange(c, former)) return forbidden
  if (former && listOf(former) === 'history') return refusal(c, 'userNeedsAWatchOrCalendar')
  if (!share.draft) setPostTime(c, share, former)
  if (isDayFull(c, share, former)) return refusal(c, 'dailyLimit', former)

  setShortLink(c, share, former)
  share.compliantShareId = former?.compliantShareId
  if (isDirect(share)) Object.assign(share, { posted: true, hitCount: 0 })
  else if (!share.draft) beginReview(c, share, former && !former.draft ? former : withdrawn(c).get(share.auid))
  else if (former && !former.draft) withdrawn(c).set(share.auid, former)
  storeShare(c, share)
  // A share that waits for a review isn't posted now.
  if (listOf(share) === 'shares') delete share.postNow
  return { ...answerOf(c, share), commentScrubbed }
}

/** The saved share, with the errors of its networks. Only then `posted` says whether it went out all the same. */
function answerOf(c: Call, share: Share): Partial<ShareAnswer> {
  const went = listOf(share) === 'history'
  const errorArr = share.errorArr ?? (went || share.draft ? [] : pendingProfiles(accountOf(c), share))
  const { posted, ...kept } = share
  if (!errorArr.length) return went ? { ...kept, valid: true } : kept
  const answer = { ...kept, errorArr, ...(posted && { posted, valid: true }) }
  if (!went || posted) return answer

  // No network took it. The accounts that failed are no longer chosen.
  const lost = errorArr
    .filter(({ tcStatus }) => tcStatus !== 2)
    .map(({ type, companyId }) => targetKey(type, companyId))
  const socialNetworks: Targets = { ...share.socialNetworks }
  for (const target of lost) socialNetworks[target] = false
  return { ...answer, socialNetworks, shared: Object.values(socialNetworks).some(Boolean) }
}

const answerForm = (c: Call) => withForm(c, form => save(c, form))

saving.post('/addShare', async c => c.json(await answerForm(c)))
saving.post('/addShareNetworks', async c => c.json(await answerForm(c)))

/** A delegate's share for an owner, whose id is in the address. */
saving.post('/addShareMulti', async c => {
  const owner = ownerFor(c, c.get('person')!, c.req.query('oid') ?? '')
  if (!owner) return refuse(c, textsFor(c).errorModal.msg7)
  c.set('account', owner)
  const { firstName, lastName } = owner.settings.profile!
  const { error, errorArr, errorType, message, valid } = (await answerForm(c)) as ShareAnswer
  const refusal = error || valid === false ? { allowClose: true, error, errorType, message, valid } : {}
  return c.json({ ...refusal, errorArr, user: { firstName, lastName } })
})

/** Finds what a share has in common with another share for the same network and time. */
saving.post('/getDuplicatesWithSingleMatchingSocialNetwork', async c => {
  const share = await withForm(c, async form => shareIn(form))
  if (!share?.postTime || share.draft) return c.json({})
  const former = existingShareOf(c, share)
  const due = new Date(share.postTime).getTime()
  const others = shareLists(c).shares.filter(
    other =>
      other !== former &&
      new Date(other.postTime!).getTime() === due &&
      chosenTargets(other).some(target => share.socialNetworks?.[target]),
  )
  const field = (['Link', 'videoUrl', 'Image', 'comment'] as const).find(
    name => share[name] && others.some(other => other[name] === share[name]),
  )
  if (!field) return c.json({})
  return c.json({ share: field === 'videoUrl' ? { video: true } : { [field]: share[field] } })
})

// Taking back.

/** The last share of each article that was deleted or became a draft. If it comes back unchanged, its approval stays valid. */
const withdrawn = perAccount(() => new Map<string, Share>())

saving.post('/delShare', async c => {
  const { sURL = '' } = await bodyOf(c, { sURL: is.optional(is.text) })
  const shares = sharesOf(c)
  const share = shares.get(sURL)
  if (share && listOf(share) === 'history') return refuse(c, textsFor(c).errorShareToAll.alreadyShared)
  if (share && !mayChange(c, share)) return refuse(c, textsFor(c).errorModal.msg7)
  if (share && !share.draft) withdrawn(c).set(share.auid, share)
  shares.delete(sURL)
  return c.json({})
})

/** Deletes a link that was made for a dialog and not used. */
saving.get('/removeContactShare', c => {
  const id = bareId(c.req.query('sURL') ?? '')
  const share = sharesOf(c).get(id)
  if (share && isDirect(share)) sharesOf(c).delete(id)
  return c.json({})
})

/** Removes a share from web share pages. Posts on networks stay there. */
saving.post('/updateWebShareForPost', async c => {
  const { sURL, socialNetworksShared } = await bodyOf(c, {
    sURL: is.text,
    socialNetworksShared: is.tableOf(is.flag),
  })
  const shared = sharesOf(c).get(sURL)?.socialNetworksShared
  for (const [target, stays] of Object.entries(socialNetworksShared))
    if (shared?.[target] && !stays && !isNetwork(splitTarget(target).network)) shared[target] = false
  return c.json({})
})
