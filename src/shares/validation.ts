import { accountsFor, goesSomewhere } from '@/articles/accounts'
import { isExpired, isPlanned } from '@/articles/card/facts'
import type { Share, Targets } from '@/articles/types/Share'
import { escapeHtml, sanitise } from '@/platform/markup'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import type { SocialNetworks } from '@/session/types/NetworkAccount'
import { isEnterpriseCompliance, user } from '@/session/UserData'
import { toDate } from '@/ui/format/dates'
import { nextQuarter } from '@/ui/format/schedule'
import { offerSettings } from './sending/notices'

/**
 * When a share goes out: at once, at its day and time, or this week. "draft": not yet. "accept": what a delegate has
 * recommended, at its time if that is still to come.
 */
export type ShareType = 'now' | 'date' | 'draft' | 'week' | 'accept'

/** The account owner for whom a delegate makes a share. */
export interface Advisor {
  name: string
  socialNetworks?: SocialNetworks
}

/** Why a share can't go out as it is. */
export type Problem = 'expired' | 'gone' | 'no network' | 'no verified network' | 'no date' | 'too soon'

/**
 * The targets that the user has chosen for this kind of stream. `unverified`: there are none, and an account still has
 * to pass the compliance check.
 */
function defaultTargets(share: Share, networks?: SocialNetworks): { targets: Targets; unverified: boolean } {
  const offered = share.sharingPermissions?.social === false ? [] : accountsFor(share, networks)
  const chosen = offered.filter(({ isDefault, trouble }) => isDefault && !trouble)
  return {
    targets: Object.fromEntries(chosen.map(({ target }) => [target, true])),
    unverified: !chosen.length && offered.some(({ trouble }) => trouble === 'compliance'),
  }
}

/** Where a share goes unless the user chooses otherwise. `networks` may be those of an account owner. */
export const initSocialNetworks = (share: Share, networks?: SocialNetworks): Targets =>
  defaultTargets(share, networks).targets

const LEAD_TIME = 15 * 60_000
const isTooSoon = ({ postTime }: Share) => toDate(postTime)!.getTime() < Date.now() + LEAD_TIME

/** The fields that say when a share goes out. */
function timing(share: Share, type: ShareType): Partial<Share> {
  if (type === 'accept' && isPlanned(share.postTime) && !isTooSoon(share)) return {}
  // Without a moment, the server chooses the next free one.
  if (type === 'week' || type === 'accept') return { postTime: undefined, slot: false }
  if (type !== 'now') return { compliantShareNow: undefined }
  // A review needs some minutes.
  const reviewed = isEnterpriseCompliance() && !user.settings.entTools?.complianceExempt
  const moment = reviewed ? nextQuarter() : new Date()
  const marks = reviewed ? { compliantShareNow: true } : { postNow: true }
  return { postTime: moment.toISOString(), slot: false, ...marks }
}

/** Adds its targets and its moment to a share, or returns why it can't go out. */
export function readyToSend(share: Share, type: ShareType, networks = user.settings.socialNetworks): Share | Problem {
  if (isExpired(share)) return 'expired'
  if (share.postNow) return 'gone'

  const { targets, unverified } = defaultTargets(share, networks)
  const { socialNetworks = targets } = share
  if (!goesSomewhere({ ...share, socialNetworks }, networks)) return unverified ? 'no verified network' : 'no network'

  const ready = { ...share, socialNetworks, ...timing(share, type) }
  if (type !== 'date') return ready
  if (!ready.postTime) return 'no date'
  return isTooSoon(ready) ? 'too soon' : ready
}

function tellProblem(problem: Problem, type: ShareType, advisor?: Advisor) {
  const { service } = langDoc
  if (problem === 'gone') return undefined
  if (problem === 'expired') return showAlert(service.expiredDate)
  if (problem === 'no date') return showAlert(service.validDate)
  if (problem === 'too soon') return showAlert(service.chooseDate)

  const missing = type === 'week' ? 'defaultSocialNetworkBody' : 'chooseOneSocialNetwork'
  const name = problem === 'no verified network' ? 'defaultSocialNetworkBodyCompliant' : missing
  const text = sanitise(advisor ? service[`${name}Advisor`] + escapeHtml(advisor.name) : service[name])
  return type === 'week' ? offerSettings(service.defaultSocialNetworkTitle, text) : showAlert(text)
}

/**
 * Makes a share ready for `addShare`, for the user or for an account owner. Returns nothing when something is missing;
 * an alert says what.
 */
export function checkValidPost(share: Share, type: ShareType, advisor?: Advisor): Share | undefined {
  const ready = readyToSend(share, type, advisor ? advisor.socialNetworks : undefined)
  if (typeof ready === 'object') return ready
  void tellProblem(ready, type, advisor)
  return undefined
}

/** Returns whether the content of a share is too old to be shared, and shows an alert then. */
export function shareIsExpired(share: Share): boolean {
  const expired = isExpired(share)
  if (expired) void tellProblem('expired', 'date')
  return expired
}
