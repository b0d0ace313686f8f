/*
 * Switches the account's way of texting by copying one of three presets over its settings, then
 * returns to the start page. It also serves a simple page that shows the text handed over to
 * another app.
 */
import { html } from 'hono/html'
import type { EntTools } from '@/session/types/EntTools'
import { answerPage } from '../../page'
import { area, settingsOf } from '../../world'

/** Other apps for text messages that an organisation can choose. */
export const otherProviders = area()

/**
 * `phone` names `smsProvider` although it is undefined, so that `Object.assign` overwrites an
 * earlier choice.
 */
const providers = new Map<string, Partial<EntTools>>(
  Object.entries({
    service: { smsProvider: 'twilio', smsEnabled: true },
    phone: { smsProvider: undefined, smsEnabled: false },
    app: {
      smsProvider: 'celltrust',
      smsEnabled: false,
      celltrustProtocols: { device: 'celltrust://compose', web: '/sample/texts?text={0}' },
    },
  }),
)

otherProviders.get('/sample/texting', c => {
  const way = providers.get(c.req.query('by') ?? '')
  if (!way) return c.text(`Choose one: ${[...providers.keys()].join(', ')}`, 404)
  Object.assign(settingsOf(c).entTools ?? {}, way)
  return c.redirect('/')
})

/** Stands in for the page of another messaging app. */
otherProviders.get('/sample/texts', c =>
  answerPage(c, 'New text message', html`<p style="white-space: pre-line">${c.req.query('text')}</p>`),
)
