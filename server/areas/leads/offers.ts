/*
 * Derives offer leads from the user's own entries on each request, without storing them. Entries
 * that count as offers are turned into answers, which are then cut to the requested period and
 * sorted.
 */
import type { Share } from '@/articles/types/Share'
import type { OfferLead } from '@/prospects/records'
import { needs } from '../../guard'
import { between, oneOf, randomOf } from '../../pictures/random'
import { momentIn } from '../../request'
import { HOUR } from '../../sample/dates'
import { answerOf } from '../../sample/leads/offers'
import { area, settingsOf, type Call } from '../../world'
import { ownEntries, type Entry } from '../reports/figures'
import { isDirect } from '../shares/store'

/** Readers who answered an offer in the user's posts. */
export const offers = area()

export const isOffer = ({ share }: Entry) => !!share.cid && !isDirect(share)

/**
 * The random source starts from the share's sURL, so the same share keeps its answers between
 * requests. Three of the six choices are zero, so many offers get none.
 */
function answersTo(share: Share, at: number): OfferLead[] {
  const random = randomOf(`${share.sURL} offer`)
  return Array.from({ length: oneOf(random, [0, 0, 0, 1, 1, 2]) }, () => ({
    ...answerOf(between(random, 0, 999)),
    campaignName: share.streamTitle,
    date: new Date(at + between(random, 1, 60) * HOUR).toISOString(),
  }))
}

/** Sorted by date. */
export function offerLeads(c: Call, from: number, to: number): OfferLead[] {
  // An answer is dated 1 to 60 hours after its post and may lie in the future. This limit holds it
  // back until its time has come.
  const last = Math.min(to, Date.now())
  return ownEntries(c)
    .filter(isOffer)
    .flatMap(({ at, share }) => answersTo(share, at))
    .filter(({ date }) => from <= Date.parse(date) && Date.parse(date) <= last)
    .sort((a, b) => a.date.localeCompare(b.date))
}

offers.get(
  '/getOfferLeads',
  needs(c => settingsOf(c).entTools?.allowOffers),
  c => c.json(offerLeads(c, momentIn(c, 'sd'), momentIn(c, 'ed'))),
)
