import { html } from 'hono/html'
import type { EntTools } from '@/session/types/EntTools'
import { answerPage } from '../../page'
import { area, settingsOf } from '../../world'

/** The other ways to text that an organisation may choose for its members. */
export const otherWays = area()

const ways: Record<string, Partial<EntTools>> = {
  service: { smsProvider: 'twilio', smsEnabled: true },
  phone: { smsProvider: undefined, smsEnabled: false },
  app: {
    smsProvider: 'celltrust',
    smsEnabled: false,
    celltrustProtocols: { device: 'celltrust://compose', web: '/sample/texts?text={0}' },
  },
}

otherWays.get('/sample/texting', c => {
  const way = ways[c.req.query('by') ?? '']
  if (!way) return c.text(`Choose one: ${Object.keys(ways).join(', ')}`, 404)
  Object.assign(settingsOf(c).entTools ?? {}, way)
  return c.redirect('/')
})

/** Where the other app's own page would be. */
otherWays.get('/sample/texts', c =>
  answerPage(c, 'New text message', html`<p style="white-space: pre-line">${c.req.query('text')}</p>`),
)
