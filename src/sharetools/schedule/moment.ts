import type { Share } from '@/articles/types/Share'
import { whileLoading } from '@/session/loader'
import { haveShares, scheduled } from '@/shares/ShareArticleService'
import { toDate } from '@/ui/format/dates'
import { changeMoment, scheduledDayText, type MomentChange } from '@/ui/format/schedule'

/** The organisation has fixed when the article goes out. */
export const isFixed = ({ forceScheduleDate }: Share) => (toDate(forceScheduleDate)?.getTime() ?? 0) > Date.now()

export const momentOfShare = (share: Share) => toDate(isFixed(share) ? share.forceScheduleDate : share.postTime)

/** The days on which other shares go out. */
export async function takenDays({ Link }: Share): Promise<string[]> {
  await whileLoading(haveShares)
  const others = scheduled.value.filter(share => !Link || share.Link !== Link)
  return others.flatMap(({ postTime }) => {
    const moment = toDate(postTime)
    return moment ? scheduledDayText(moment) : []
  })
}

export function moveTo(share: Share, change: MomentChange) {
  const moment = changeMoment(momentOfShare(share) ?? new Date(), change)
  Object.assign(share, { postTime: moment.toISOString(), slot: false })
}
