import { isExpired } from '@/articles/card/facts'
import type { Share } from '@/articles/types/Share'
import { escapeHtml, sanitise, type SafeMarkup } from '@/platform/markup'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import type { SocialNetworks } from '@/session/types/NetworkAccount'
import { isEnterpriseCompliance, user } from '@/session/UserData'
import { momentOf, nextQuarter, slotOf } from '@/ui/format/schedule'
import { defaultTargets } from './defaults'

/** When a share goes out: at once, at its day and time (for a "draft", which leaves the drafts then), or this week. */
export type ShareType = 'now' | 'date' | 'draft' | 'week'

/** The account owner for whom a delegate makes a share. */
export interface Advisor {
  name: string
  socialNetworks?: SocialNetworks
}

/** Why a share can't go out as it is. */
export type Problem = 'expired' | 'gone' | 'no network' | 'no verified network' | 'no date' | 'too soon'

const LEAD_TIME = 15 * 60_000

/** The moment at which a share goes out, as far as the client settles it. */
function timing(share: Share, type: ShareType, now: number): Partial<Share> {
  if (type === 'week') return { postTime: undefined, slot: false }
  if (type !== 'now') return { postTime: momentOf(share)?.toISOString(), compliantShareNow: undefined }
  // A review takes its time.
  const reviewed = isEnterpriseCompliance() && !user.settings.entTools?.complianceExempt
  const moment = reviewed ? nextQuarter(now) : new Date(now)
  const marks = reviewed ? { compliantShareNow: true } : { postNow: true }
  return { ...slotOf(moment), postTime: moment.toISOString(), slot: false, ...marks }
}

/** A share as it can go out, with its targets and its moment, or what is in the way of that. */
export function readyToSend(
  share: Share,
  type: ShareType,
  networks = user.settings.socialNetworks,
  now = Date.now(),
): Share | Problem {
  if (isExpired(share)) return 'expired'
  if (share.postNow) return 'gone'

  const { targets, unverified } = defaultTargets(share, networks)
  const { socialNetworks = targets } = share
  if (!Object.values(socialNetworks).some(Boolean)) return unverified ? 'no verified network' : 'no network'

  const ready = { ...share, socialNetworks, ...timing(share, type, now) }
  if (type === 'week' || type === 'now') return ready
  if (!ready.postTime) return 'no date'
  return new Date(ready.postTime).getTime() < now + LEAD_TIME ? 'too soon' : ready
}

function tell(problem: Problem, type: ShareType, advisor?: Advisor) {
  const { service } = langDoc
  switch (problem) {
    case 'gone':
      return undefined
    case 'expired':
      return showAlert(service.expiredDate)
    case 'no date':
      return showAlert(service.validDate)
    case 'too soon':
      return showAlert(service.chooseDate)
  }

  const verify = [service.defaultSocialNetworkBodyCompliant, service.defaultSocialNetworkBodyCompliantAdvisor] as const
  const add = [service.defaultSocialNetworkBody, service.defaultSocialNetworkBodyAdvisor] as const
  const choose = [service.chooseOneSocialNetwork, service.chooseOneSocialNetworkAdvisor] as const
  const [own, advisors] = problem === 'no verified network' ? verify : type === 'week' ? add : choose
  const text = sanitise(advisor ? advisors + escapeHtml(advisor.name) : own)
  return type === 'week' ? offerSettings(text) : showAlert(text)
}

async function offerSettings(text: SafeMarkup) {
  const answers = noOrYes(langDoc.controller.btnNotNow, langDoc.sharedTerms.goToSettings)
  if (await confirmAlert(langDoc.service.defaultSocialNetworkTitle, text, answers)) await go('main.settings.account')
}

/**
 * Checks whether a share can go out, for its own account or an owner's. Answers it with its targets and its moment, ready
 * for `addShare`; or nothing, when the person has been told what is missing.
 */
export function checkValidPost(share: Share, type: ShareType, advisor?: Advisor): Share | undefined {
  const ready = readyToSend(share, type, advisor ? advisor.socialNetworks : undefined)
  if (typeof ready === 'object') return ready
  void tell(ready, type, advisor)
  return undefined
}

/** Says whether the content of a share is too old to be shared; the person has been told then. */
export function shareIsExpired(share: Share): boolean {
  const expired = isExpired(share)
  if (expired) void tell('expired', 'date')
  return expired
}
