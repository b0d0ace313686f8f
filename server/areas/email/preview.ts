/*
 * Puts together the HTML page of an e-mail, for the user's preview as well as for a recipient's
 * copy in the mailbox. The user's words are first gathered by the name of their part; each part
 * then shows them or falls back to the message or to the standard words of the language. Formatted
 * parts go through safeMarkup, and Hono's html escapes the plain values.
 */
import { html, raw } from 'hono/html'
import type { Customization, EmailContact, SingleMessage } from '@/email/records'
import { requestedLanguage } from '../../texts'
import type { Call } from '../../world'
import { safeMarkup } from './safeMarkup'
import { signatureOf } from './signature'

/** An e-mail as its recipients see it. */

const words = {
  en: {
    salutation: 'Hello',
    recipient: 'Anna Keller',
    body: ['It takes three minutes to read, and I am glad to talk about it whenever you like.'],
    closing: 'With kind regards',
    stop: 'You get this e-mail as a client of Northlight Advisory. Unsubscribe',
  },
  fr: {
    salutation: 'Bonjour',
    recipient: 'Anne Gagnon',
    body: ['La lecture prend trois minutes, et j’en parlerai volontiers avec vous quand vous voudrez.'],
    closing: 'Bien cordialement',
    stop: 'Vous recevez ce courriel en tant que client de Northlight Advisory. Se désabonner',
  },
}

/**
 * Inserted with raw, because html would escape the > in "main > img" and break the selector.
 */
const style = `
  body { margin: 0; padding: 24px 16px; background: #f6f5f9; color: #1d1b22; font: 16px/1.5 Georgia, serif }
  main { max-width: 560px; margin: auto; padding: 24px; background: #fff }
  main > img { display: block; width: 100%; height: auto; margin-bottom: 20px }
  h1 { font-size: 24px; line-height: 1.25 } h2 { font-size: 18px; font-weight: 400; color: #6b6775 }
  a { color: #57308a } .more { display: inline-block; margin: 4px 0 12px }
  main div img { max-width: 320px }
  .sender { display: flex; flex-wrap: wrap; gap: 16px; align-items: start; margin-top: 24px; padding-top: 16px;
    border-top: 1px solid #e6e3ec; font: 14px/1.5 system-ui, sans-serif }
  .sender p { flex: 1 1 240px; margin: 0 }
  footer { max-width: 560px; margin: 16px auto; color: #6b6775; font: 13px/1.4 system-ui, sans-serif }
`

/**
 * Without own, the page has the standard words; without a recipient, it greets the sample name of
 * the language.
 */
export function previewPage(c: Call, message: SingleMessage, own?: Customization, to?: EmailContact) {
  const lang = requestedLanguage(c)
  const { salutation, recipient, body, closing, stop } = words[lang]
  // Keys arrive in brackets, so "[editHeadline]" becomes "editHeadline". If a key occurs twice,
  // the last value counts.
  const values = Object.fromEntries(own?.collection.map(({ key, value }) => [key.slice(1, -1), value]) ?? [])
  /** The chosen suggestion, and the user's own words after it. */
  const slot = (name: string, picked = `${name}Selection`) => [values[picked], values[name]].filter(text => !!text)
  // Gives '' rather than an empty array when there is no text, because an empty array is truthy
  // and the fallbacks after || would never show.
  const rich = (name: string, picked?: string) => {
    const texts = slot(name, picked)
    return texts.length ? texts.map(text => html`<div>${safeMarkup(text!)}</div>`) : ''
  }
  // A link needs both an address and a label; with only one of them, nothing is shown.
  const link = (n: number) => {
    const address = values[`editHyperLink${n}Url`]
    const label = values[`editHyperLink${n}Label`]
    if (!address || !label) return ''
    const target = /^https?:\/\//i.test(address) ? address : `https://${address}`
    return html`<a class="more" href="${target}" target="_blank" rel="noopener">${label}</a>`
  }

  // Scripts stay blocked, since nothing but images and inline styles is allowed. The style element
  // below needs 'unsafe-inline'.
  c.header('Content-Security-Policy', "default-src 'none'; img-src 'self' data: https:; style-src 'unsafe-inline'")
  // The salutation takes only the first text, so a chosen suggestion wins over the user's own
  // words, whereas parts built with rich show both.
  return c.html(
    html`<!doctype html>
      <html lang="${lang}">
        <head>
          <meta charset="utf-8" />
          <meta name="viewport" content="width=device-width, initial-scale=1" />
          <title>${own?.subject || message.Subject}</title>
          <style>
            ${raw(style)}
          </style>
        </head>
        <body>
          <main>
            <img src="${message.Image}" alt="" width="560" height="315" />
            <h1>${rich('editHeadline') || message.Title}</h1>
            ${rich('editSubheadline')}
            <p>${slot('editSalutation')[0] ?? salutation} ${to ? `${to.firstname} ${to.lastname}` : recipient},</p>
            ${rich('editOpeningIntro', 'editIntroSelection')}
            ${rich('editBodyParagraph1') || html`<p>${message.Description}</p>`} ${link(1)}
            ${rich('editBodyParagraph2') || body.map(text => html`<p>${text}</p>`)} ${link(2)}
            ${rich('editBodyParagraph3')} ${link(3)} ${rich('editClosingComment')}
            ${rich('editClosingSalutation') || html`<p>${closing}</p>`} ${signatureOf(c)}
          </main>
          <footer>${stop}</footer>
        </body>
      </html>`,
  )
}
