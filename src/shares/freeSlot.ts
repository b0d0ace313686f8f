import type { Share } from '@/articles/types/Share'
import { get, isRecord } from '@/session/http'
import { toDate } from '@/ui/format/dates'
import { minutesToUTC, momentOf, slotOf } from '@/ui/format/schedule'

/**
 * The next free moment for a new share: the server's choice, or for content that isn't active yet the moment when it
 * will be. Nothing comes when that couldn't be found out.
 */
export async function getSchedule({
  composed,
  CreatedOn,
  streamType = 'PROF',
}: Share): Promise<Partial<Share> | undefined> {
  const active = toDate(CreatedOn)
  if (!composed && active && active.getTime() >= Date.now())
    return { ...slotOf(active), postTime: active.toISOString() }

  const answer = await get<Pick<Share, 'date' | 'time' | 'slot'>>(
    '/getSchedule',
    { ctz: minutesToUTC(), type: streamType },
    { inPassing: true },
  )
  if (!isRecord(answer)) return undefined
  const { date, time, slot } = answer
  return { date, time, slot, postTime: momentOf({ date, time })?.toISOString() }
}
