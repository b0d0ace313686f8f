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
