import type { Share } from '../../../src/articles/types/Share'
import { DAY } from '../../sample/dates'
import { sampleShares, slotOf } from '../../sample/shares'
import { area, perAccount } from '../../world'

export const shares = area()

/** What an account has scheduled, sent, been recommended and put aside. */
export const shareLists = perAccount(account => {
  const own = sampleShares(account)
  return { ...own, recommended: account.name === 'owner' ? own.shares.slice(0, 2) : [], draft: [] as Share[] }
})

shares.get('/getShares', c => c.json(shareLists(c)))

/** Half past nine on the next working day for which nothing is scheduled, in the caller's own time. */
shares.get('/getSchedule', c => {
  const behindUTC = Number(c.req.query('ctz') ?? 0) * 60_000
  const dayOf = (time: string | number) => new Date(new Date(time).getTime() - behindUTC).toISOString().slice(0, 10)
  const taken = new Set(shareLists(c).shares.map(({ postTime }) => postTime && dayOf(postTime)))
  const days = Array.from({ length: 60 }, (_, day) => dayOf(Date.now() + (day + 1) * DAY))
  const day = days.find(free => !taken.has(free) && new Date(free).getUTCDay() % 6) ?? days[0]!
  const slot = `${day}T09:30`
  return c.json({ ...slotOf(new Date(`${slot}Z`)), slot })
})
