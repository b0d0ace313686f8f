import { chosenTargets } from '@/articles/targetKeys'
import type { Share, ShareRefusal } from '@/articles/types/Share'
import type { LanguageTable } from '@/texts'
import { withdrawnTitles } from '../../sample/articles/special'
import { textsFor } from '../../texts'
import { settingsOf, type Call } from '../../world'
import { isUnsafeLink } from '../content/links'

import { listOf } from './store'

type Reason = NonNullable<ShareRefusal['errorType']>

/** The client shows these texts as they are; see `tellRefusal` in `src/shares/sending/notices.ts`. */
const reasonTexts: Record<Reason, (texts: LanguageTable) => string> = {
  ComplianceWrongClient: texts => texts.errorModal.msg7,
  // The client knows this one by its words, and shows another text.
  tamselLink: () => 'No access available',
  articleRemoved: texts => texts.controller.articleRemoved,
  InvalidShareData: texts => texts.shareServiceMessage.shareJobError,
  fakeLink: texts => texts.controller.fakeLink,
  userNeedsAWatchOrCalendar: texts => texts.errorShareToAll.alreadyShared,
  brevanoTamselConfig: texts => texts.share.contentNotScheduledBody,
  dailyLimit: texts => texts.shareServiceMessage.limitPostsReached,
}

/** The refusal of a full day includes the share as it was before. */
export function refusal(c: Call, errorType: Reason, former?: Share): ShareRefusal {
  const answer = { errorType, error: reasonTexts[errorType](textsFor(c)) }
  if (errorType !== 'dailyLimit' || !former) return answer
  const { postTime, date, time, socialNetworks } = former
  return {
    ...answer,
    prevDate: postTime,
    prevDateFormatted: date,
    prevTime: time,
    prevSelectedNetworks: socialNetworks,
  }
}

/** Why a share can't be saved. A comment can ask for a reason: "test:fakeLink". */
export function reasonAgainst(c: Call, share: Share, files: unknown[]): Reason | undefined {
  const { comment = '', Link, Image, videoUrl, cid, Title = '' } = share
  const [, wanted = ''] = comment.match(/test:(\w+)/) ?? []
  if (Object.hasOwn(reasonTexts, wanted)) return wanted as Reason
  const isEmpty = !comment && !Link && !Image && !videoUrl && !files.length
  if (isEmpty || (listOf(share) === 'shares' && !chosenTargets(share).length)) return 'InvalidShareData'
  if (cid && cid !== settingsOf(c).entTools?.cid) return 'ComplianceWrongClient'
  if (withdrawnTitles.has(Title)) return 'articleRemoved'
  if (Link && isUnsafeLink(Link)) return 'fakeLink'
  return undefined
}
