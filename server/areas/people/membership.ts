/*
 * Turns visitors and signed-in users into members of the sample organisation. A visitor who gives
 * the access code, or whose e-mail link was opened, leaves an invitation, which waits in the state
 * of the world until `accept` writes it into a person's settings. A signed-in user needs no
 * invitation, as `joinNorthlight` changes the account at once. By e-mail the order is
 * `/emailvalidator`, the link in the mailbox, then one of the `/validatepagetoken` calls, and the
 * token ties these steps together.
 */
import { html } from 'hono/html'
import { randomUUID } from 'node:crypto'
import type { InterfaceLanguage } from '@/session/types/DisObj'
import { fillText } from '@/texts/fillText'
import { signIn } from '../../guard'
import * as is from '../../is'
import { answerPage } from '../../page'
import { bodyOf } from '../../request'
import { contentIn, joinNorthlight } from '../../sample/people'
import type { Person } from '../../sample/person'
import { requestedLanguage, textsFor } from '../../texts'
import { accountOf, area, personWith, perWorld, type Call } from '../../world'
import { sentMails } from '../email/mailbox'

/** Joining the sample organisation, by its access code or by the link in an e-mail. */
export const membership = area()

const accessCode = 'welcome'
const wrongCode: Record<InterfaceLanguage, string> = {
  en: `This isn’t the access code. In the sample organisation it is “${accessCode}”.`,
  fr: `Ce n’est pas le code d’accès. Dans l’organisation d’exemple, c’est « ${accessCode} ».`,
}
/**
 * The “@” belongs to the ending, so an address at a subdomain doesn't pass. Capitals make no
 * difference.
 */
const isNorthlightAddress = (email: string) => email.toLowerCase().endsWith('@northlight.example')
const networkLogins = { LinkedIn: { login: true }, Facebook: { login: true }, Twitter: { login: true } }

/** An accepted visitor. The next person who signs in becomes the new member. */
export const invitation = perWorld(() => ({
  email: '',
  /** The language of the invitation, in which the new member also reads. */
  lang: 'en' as InterfaceLanguage,
  // There is one invitation per world, so a second one replaces the first. A missing language, or
  // one other than “fr”, becomes “en”.
  invite(email: string, lang?: string) {
    Object.assign(this, { email, lang: lang === 'fr' ? 'fr' : 'en' })
  },
  // Without a pending invitation the person stays as they are. With one, `profile` and `disObj`
  // must already exist in the settings.
  accept({ settings }: Person) {
    if (!this.email) return
    settings.profile!.email = this.email
    const { termsLang: _, ...disObj } = settings.disObj!
    // The new `disObj` comes last, so it wins over one that `contentIn` might bring. It keeps the
    // person's other fields, without `termsLang`.
    Object.assign(settings, contentIn(this.lang), { disObj: { ...disObj, lang: this.lang } })
    // An invitation counts once. If the address stayed, the next person to be accepted would get
    // it too.
    this.email = ''
  },
}))

membership.post('/getEntUser', async c => {
  const { email, code, lang } = await bodyOf(c, { email: is.text, code: is.text, lang: is.optional(is.text) })
  // The address is checked before the code, so a wrong address with a wrong code gets the message
  // about the address.
  if (!isNorthlightAddress(email)) return c.json({ entValid: false, msg: unknownAddress(c, lang) })
  if (code !== accessCode) return c.json({ entValid: false, msg: wrongCode[requestedLanguage(c, lang)] })

  // Somebody who already has this address is signed in directly. No invitation is left, since it
  // would go to whoever is accepted next.
  const member = personWith(c, email)
  if (member) {
    signIn(c, member)
    return c.json({ redirect: true })
  }
  invitation(c).invite(email, lang)
  return c.json({ entValid: true, socialNetworks: networkLogins })
})

/** The text names the administrator's address, which shows the accepted domain. */
const unknownAddress = (c: Call, lang?: string) =>
  fillText(textsFor(c, lang).consoleServiceMessage.invalidEmailAccess, { '[email]': ' (admin@northlight.example)' })

/** The e-mails with an activation link, by the token in the link. */
const activationMails = perWorld(() => new Map<string, { to: string; opened: boolean }>())

membership.get('/emailvalidator', c => {
  const email = c.req.query('email') ?? ''
  // The `email` parameter can also hold the access code. A signed-in user who enters it joins
  // without a mail; for a visitor the same word is just an address that fails the next check.
  if (c.get('person') && email === accessCode) {
    joinNorthlight(accountOf(c))
    return c.json({ redirect: true })
  }
  if (!isNorthlightAddress(email)) return c.json({ message: unknownAddress(c) })
  const token = randomUUID()
  // No mail is sent: this entry is the mail, and `/sample/mail` lists it. A repeated request adds
  // another entry with its own token, and the earlier one stays valid.
  activationMails(c).set(token, { to: email, opened: false })
  return c.json({ token })
})

/** The e-mails without a link. */
export const textMails = perWorld(() => [] as string[])

membership.get('/sample/mail', c =>
  answerPage(
    c,
    'Mailbox',
    html`<p>E-mails that the service would have sent.</p>
      <ul>
        ${[...activationMails(c)].map(
          ([token, { to }]) => html`<li><a href="/sample/mail/${token}">Activate the account of ${to}</a></li>`,
        )}
        ${textMails(c).map(words => html`<li>${words}</li>`)} ${sentMails(c)}
      </ul>`,
  ),
)

membership.get('/sample/mail/:token', c => {
  const letter = activationMails(c).get(c.req.param('token'))
  if (!letter) return c.notFound()
  // Opening the link only marks the mail. The member is made when the client then asks with the
  // token, and opening it twice changes nothing.
  letter.opened = true
  return answerPage(c, 'Your address is confirmed', html`<p>Go back to Amplisto and choose “Activate”.</p>`)
})

/** The address from the activation e-mail, or a message why it isn't confirmed. */
function checkActivation(c: Call): { email: string } | { message: string; errorCode?: number } {
  // A missing token is looked up as an empty text. The keys are random UUIDs, so it finds nothing
  // and gets the same message as an unknown token.
  const letter = activationMails(c).get(c.req.query('token') ?? '')
  const { activationExp, activationNoClick } = textsFor(c).enterpriseService
  if (!letter) return { message: activationExp }
  if (letter.opened) return { email: letter.to }
  // Code 1 marks the case that the user can still solve: the mail exists but hasn't been opened.
  // An unknown token has a message without a code.
  return { message: `${activationNoClick} (/sample/mail)`, errorCode: 1 }
}

membership.get('/validatepagetoken', c => {
  const answer = checkActivation(c)
  if ('message' in answer) return c.json({ entValid: false, ...answer })
  // The address comes from the mail and not from the request, so the invitation goes to the
  // address for which the token was made.
  invitation(c).invite(answer.email, c.req.query('lang'))
  return c.json({ entValid: true, socialNetworks: networkLogins })
})

membership.get('/validatepagetokenExistingUser', c => {
  const answer = checkActivation(c)
  if ('message' in answer) return c.json(answer)
  joinNorthlight(accountOf(c), answer.email)
  return c.json({ redirect: true })
})

/** A user with an address of the organisation joins at once. */
membership.get('/convertUserToEnterprise', c => {
  // A user without an address counts as an empty text, which lacks the ending, so the answer is
  // `redirect: false` and nothing changes.
  const known = isNorthlightAddress(accountOf(c).settings.profile?.email ?? '')
  if (known) joinNorthlight(accountOf(c))
  return c.json({ redirect: known })
})

const policies = {
  terms: {
    en: [
      'Terms of use',
      'Share what you would say yourself. What you post to a network also follows that network’s rules.',
    ],
    fr: [
      'Conditions d’utilisation',
      'Partagez ce que vous diriez vous-même. Ce que vous publiez sur un réseau suit aussi les règles de ce réseau.',
    ],
  },
  privacy: {
    en: ['Privacy', 'This local back end keeps everything in its memory and forgets it when it stops.'],
    fr: ['Confidentialité', 'Ce serveur local garde tout en mémoire et oublie tout quand il s’arrête.'],
  },
} as const

// Registers `/terms` and `/privacy` with one handler. The names are also the keys of `policies`,
// so a further policy needs an entry in both places.
for (const policy of ['terms', 'privacy'] as const)
  membership.get(`/${policy}`, c => {
    const lang = c.req.query('lang') === 'fr' ? 'fr' : 'en'
    const [title, text] = policies[policy][lang]
    return answerPage(c, title, html`<p>${text}</p>`, lang)
  })
