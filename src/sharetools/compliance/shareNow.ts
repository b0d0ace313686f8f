import type { CardHost } from '@/articles/types/CardHost'
import { rulesOf } from '@/articles/types/cardRules'
import type { Share } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { isEnterpriseCompliance, mainAcc, user } from '@/session/UserData'

/** Whether a share for now goes out without a review. */
export function shareArticleNow({ sid = '' }: Share): boolean {
  const { artStreams, entTools } = user.settings
  if (!isEnterpriseCompliance() || entTools?.complianceExempt) return true
  const { isCurated, searchType = '' } = artStreams?.[sid] ?? {}
  const isOwnContent = isCurated || searchType === 'COPS'
  const isFromOutside = searchType === 'PROF' || searchType === 'PERS'
  return !!((isOwnContent && entTools?.skipComplianceCurated) || (isFromOutside && entTools?.skipCompliance3rdParty))
}

/** Recommended shares keep the day that the delegate has chosen. */
export const mayShareNow = (host: CardHost) => mainAcc(true) && rulesOf(host).stage !== 'recommended'

export const shareNowText = (share: Share) =>
  langDoc.shareTools[shareArticleNow(share) ? 'btnShareNow' : 'btnShareSoon']
