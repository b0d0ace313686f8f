import { html } from 'hono/html'
import type { EntTools } from '@/session/types/EntTools'
import { answerPage } from '../../page'
import { area, settingsOf } from '../../world'

/** Other apps for text messages that an organisation can choose. */
export const otherProviders = area()

const providers: Record<string, Partial<EntTools>> = {
  service: { smsProvider: 'twilio', smsEnabled: true },
  phone: { smsProvider: undefined, smsEnabled: false },
  app: {
    smsProvider: 'celltrust',
    smsEnabled: false,
    celltrustProtocols: { device: 'celltrust://compose', web: '/sample/texts?text={0}' },
  },
}

otherProviders.get('/sample/texting', c => {
  const way = providers[c.req.query('by') ?? '']
  if (!way) return c.text(`Choose one: ${Object.keys(providers).join(', ')}`, 404)
  Object.assign(settingsOf(c).entTools ?? {}, way)
  return c.redirect('/')
})

/** Stands in for the page of another messaging app. */
otherProviders.get('/sample/texts', c =>
  answerPage(c, 'New text message', html`<p style="white-space: pre-line">${c.req.query('text')}</p>`),
)
