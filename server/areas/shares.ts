/*
 * Serves one account's share lists and suggests the next day to post. The lists are built per
 * account, with planned posts only for accounts that may publish. Both addresses read them:
 * `/getShares` sends them as they are, and `/getSchedule` skips the days that their scheduled
 * posts already take.
 */
import type { Share } from '../../src/shares/types'
import { inDays } from '../sample/dates'
import { area, perAccount, type Person } from '../world'

export const shares = area()

/** What an account has scheduled, sent, been recommended and put aside. */
export const shareLists = perAccount(account => ({
  shares: scheduled(account),
  history: [] as Share[],
  recommended: account.name === 'owner' ? scheduled(account).slice(0, 2) : [],
  draft: [] as Share[],
}))

const titles = [
  'Five questions to ask before your first advisory meeting',
  'What the new retirement rules mean for small employers',
  'Why clients stay: lessons from two hundred exit interviews',
  'Volunteer day in pictures',
]

function scheduled({ settings }: Person): Share[] {
  if (!settings.publish) return []
  return titles.map((Title, i) => ({
    auid: `scheduled-${i}`,
    sURL: `q${i}`,
    Title,
    Link: `https://harborpost.example/${i}`,
    shared: true,
    postTime: inDays(i + 1),
    socialNetworks: { LinkedIn: true },
  }))
}

shares.get('/getShares', c => c.json(shareLists(c)))

const DAY = 86_400_000

/** Half past nine on the next working day for which nothing is scheduled, in the caller's own time. */
shares.get('/getSchedule', c => {
  // `ctz` counts minutes behind UTC. With 300, a post at 02:00 UTC falls on the day before, as it
  // is 21:00 there.
  const behindUTC = Number(c.req.query('ctz') ?? 0) * 60_000
  const dayOf = (time: string | number) => new Date(new Date(time).getTime() - behindUTC).toISOString().slice(0, 10)
  const taken = new Set(shareLists(c).shares.map(({ postTime }) => postTime && dayOf(postTime)))
  const days = Array.from({ length: 60 }, (_, day) => dayOf(Date.now() + (day + 1) * DAY))
  // Sunday (0) and Saturday (6) both leave 0 when divided by 6, so they drop out. If none of the
  // 60 days is free, tomorrow is the answer, whatever is planned then.
  const day = days.find(free => !taken.has(free) && new Date(free).getUTCDay() % 6) ?? days[0]!
  const month = new Date(day).toLocaleDateString('en', { month: 'long', timeZone: 'UTC' })
  return c.json({ date: `${day.slice(8)} ${month}, ${day.slice(0, 4)}`, time: '09:30', slot: `${day}T09:30` })
})
