import { rulesOf } from '@/articles/types/cardRules'
import type { Share } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { isEnterpriseCompliance, mainAcc, user } from '@/session/UserData'
import type { Editing } from '../editing'
import { isFixed } from '../schedule/moment'

/** Whether a share for now goes out without a review. */
export function shareArticleNow({ composed, sid = '' }: Share): boolean {
  const { artStreams, entTools } = user.settings
  if (!isEnterpriseCompliance() || entTools?.complianceExempt) return true
  if (composed && entTools?.skipComplianceComposed) return true
  const { isCurated, searchType = '' } = artStreams?.[sid] ?? {}
  const isOwnContent = isCurated || searchType === 'COPS'
  const isFromOutside = searchType === 'PROF' || searchType === 'PERS'
  return !!((isOwnContent && entTools?.skipComplianceCurated) || (isFromOutside && entTools?.skipCompliance3rdParty))
}

/** Not where the delegate who recommends a share, or the organisation, has chosen its day. */
export const mayShareNow = ({ host, share }: Pick<Editing, 'host' | 'share'>) =>
  mainAcc(true) && rulesOf(host).stage !== 'recommended' && !isFixed(share)

export const shareNowText = (share: Share) =>
  langDoc.shareTools[shareArticleNow(share) ? 'btnShareNow' : 'btnShareSoon']
