import type { Share } from '../../src/articles/types/Share'
import type { Person } from '../world'
import { libraryAt } from './articles/library'
import { DAY } from './dates'

/** Day and time of a schedule, as the client writes them. */
export function slotOf(moment: Date): Pick<Share, 'date' | 'time'> {
  const [day, time] = moment.toISOString().split('T') as [string, string]
  const month = moment.toLocaleDateString('en', { month: 'long', timeZone: 'UTC' })
  return { date: `${day.slice(8)} ${month}, ${day.slice(0, 4)}`, time: time.slice(0, 5) }
}

/** The stream whose second article is shared, in how many days it goes out, and how it stands. */
type Sample = [sid: string, days: number, state: Partial<Share>]

const objection = { facet: 'Promises', details: 'guaranteed returns' }

const scheduled: Sample[] = [
  ['s-trending', 1, { comment: 'Worth ten minutes of your weekend. #work' }],
  ['s-partners', 2, { checkCompliance: true, compliant: 0, comment: 'What would you have done in their place?' }],
  ['s-markets', 3, { checkCompliance: true }],
  [
    's-careers',
    4,
    {
      compliant: 2,
      comment: 'Join us, and enjoy guaranteed returns.',
      compliance: [{ violations: [{ type: 'MESSAGE', evidences: [objection] }] }],
    },
  ],
]
const published: Sample[] = [
  ['s-campaign', 0, { postNow: true, posted: true, comment: 'I had to send this on at once.' }],
]

/** What somebody has shared when one first signs in as them: an article of the home feed in each state. */
export function sampleShares({ settings }: Person): { shares: Share[]; history: Share[] } {
  const { artStreams = {}, entTools, publish, sURLDomain = '' } = settings

  const make = (samples: Sample[]) =>
    samples
      .filter(([sid]) => publish && artStreams[sid])
      .map(([sid, days, state]): Share => {
        const article = libraryAt(new URL(sURLDomain).origin).filter(entry => entry.sid === sid)[1]!
        const moment = new Date(Date.now() + days * DAY)
        const socialNetworks = { LinkedIn: true, ...(entTools && { 'LinkedIn|||20114': true }), Twitter: true }
        return {
          ...article,
          auid: `share-${sid}`,
          sURL: `q-${sid}`,
          shared: true,
          ...slotOf(moment),
          postTime: moment.toISOString(),
          socialNetworks,
          ...(state.posted && { socialNetworksShared: socialNetworks }),
          ...state,
        }
      })
  return { shares: make(scheduled), history: make(published) }
}
