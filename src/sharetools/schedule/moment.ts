import type { Share } from '@/articles/types/Share'
import { haveShares, scheduled } from '@/shares/ShareArticleService'
import { toDate } from '@/ui/format/dates'
import { momentOf, scheduledDayText, slotOf } from '@/ui/format/schedule'

/** The organisation has fixed when the article goes out. */
export const isFixed = ({ forceScheduleDate }: Share) => (toDate(forceScheduleDate)?.getTime() ?? 0) > Date.now()

export const momentOfShare = (share: Share) =>
  (isFixed(share) ? toDate(share.forceScheduleDate) : toDate(share.postTime)) ?? momentOf(share)

export const chosenDay = (share: Share) => scheduledDayText(momentOfShare(share))

/** The days on which something else is due. */
export async function takenDays({ Link }: Share): Promise<string[]> {
  await haveShares()
  const others = scheduled.value.filter(share => !Link || share.Link !== Link)
  return others.flatMap(({ postTime }) => {
    const moment = toDate(postTime)
    return moment ? scheduledDayText(moment) : []
  })
}

/** Gives a share another day ("yyyy-MM-dd"), another time, or both. */
export function moveTo(share: Share, { day, time }: { day?: string; time?: { hours: number; minutes: number } }) {
  const now = slotOf(momentOfShare(share) ?? new Date())
  const clock = time && [time.hours, time.minutes].map(part => String(part).padStart(2, '0')).join(':')
  const date = day ? slotOfDay(day) : now.date
  const moment = momentOf({ date, time: clock ?? now.time })
  if (moment) Object.assign(share, slotOf(moment), { postTime: moment.toISOString(), slot: false })
}

const slotOfDay = (day: string) => {
  const [year, month, date] = day.split('-')
  const name = new Date(`${day}T12:00Z`).toLocaleDateString('en', { month: 'long', timeZone: 'UTC' })
  return month ? `${date} ${name}, ${year}` : day
}
