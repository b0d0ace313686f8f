import type { Share } from '@/articles/types/Share'
import { get, isRecord } from '@/session/http'
import { toDate } from '@/ui/format/dates'
import { minutesToUTC, momentOf, nextQuarter } from '@/ui/format/schedule'

const DAY = 86_400_000

/**
 * The next free moment for a new share. The server chooses it; content that isn't active yet goes out when it becomes
 * active.
 */
export async function getSchedule({ composed, CreatedOn, streamType = 'PROF' }: Share): Promise<Partial<Share>> {
  const active = toDate(CreatedOn)
  if (!composed && active && active.getTime() >= Date.now()) return { postTime: active.toISOString() }

  const answer = await get<Pick<Share, 'date' | 'time' | 'slot'>>(
    '/getSchedule',
    { ctz: minutesToUTC(), type: streamType },
    { inPassing: true },
  )
  // Any moment will do: the user can change it.
  if (!isRecord(answer)) return { postTime: nextQuarter(Date.now() + DAY).toISOString() }
  return { slot: answer.slot, postTime: momentOf(answer)?.toISOString() }
}
