import type { SenderProfile } from '../../../src/email/records'
import { area, perAccount, settingsOf } from '../../world'
import { isNewToEmail } from './audience'

/** Who the e-mails come from, and how far they know their way around. */
export const sender = area()

const firstSteps = perAccount(account => ({ onBoarded: !isNewToEmail(account), showHints: true }))

sender.get('/e-communication/onboarded', c => c.json({ onBoarded: firstSteps(c).onBoarded }))
sender.post('/e-communication/onboarding/complete', c => {
  firstSteps(c).onBoarded = true
  return c.json({})
})

sender.get('/e-communication/hotspots/load', c => c.json(firstSteps(c).showHints))
sender.post('/e-communication/hotspots/hide', c => {
  firstSteps(c).showHints = false
  return c.json({})
})

sender.get('/e-communication/profile', c => {
  const { firstName, lastName, email, pic, headline } = settingsOf(c).profile ?? {}
  return c.json({
    profile: { firstName, lastName, preferredName: '', jobTitle: headline, email, headshot: pic },
    default: { myProfileGetHeadshot: true },
  } satisfies SenderProfile)
})

// At each sign-in the service fetches the organisation's own lists and sender data.
sender.get('/e-communication/profile/sync', c => c.json({}))
sender.post('/e-communication/lists/sync', c => c.json({}))
