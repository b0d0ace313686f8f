/*
 * Builds the HTML block that closes an e-mail from the sender's details. `signatureOf` picks a
 * portrait, names and lines for either the person or their team, drops what is empty or hidden,
 * and lets hono's `html` escape the values it inserts.
 */
import { html } from 'hono/html'
import type { SenderDetails } from '@/email/records'
import type { Call } from '../../world'
import { safeMarkup } from './safeMarkup'
import { detailsOf, LOGO } from './sender'

const linkTo = (address: string, text = address) =>
  html`<a href="${/^(https?|mailto):/i.test(address) ? address : `https://${address}`}" target="_blank" rel="noopener"
    >${text}</a
  >`
const mailTo = (address: string) => linkTo(`mailto:${address}`, address)
const picture = (address: string, height: number) => html`<img src="${address}" alt="" height="${height}" />`

const isTeam = ({ teamShow, useTeamSignature }: SenderDetails) => teamShow && useTeamSignature

function phoneOf(sender: SenderDetails) {
  // Takes the first of four numbers that has both a label and a number. With only the second
  // filled in, the line reads `+1 555 010 2040 x 318`; without an extension, the ` x ` goes too.
  const n = ([1, 2, 3, 4] as const).find(n => sender[`phoneLabel${n}`] && sender[`phoneNumber${n}`])
  return n && [sender[`phoneNumber${n}`], sender[`phoneExtension${n}`]].filter(Boolean).join(' x ')
}

/** How to reach the sender or their team. Optional lines show unless the user has hidden them. */
function contactLines(sender: SenderDetails) {
  // The defaults apply to undefined, so only a stored false hides these lines. `addressShow` has
  // no default: an unset one hides the address.
  const { addressShow, email, teamEmail, teamName, teamWeb, teamWebShow = true, web, webShow = true } = sender
  if (isTeam(sender)) return [teamName, teamEmail && mailTo(teamEmail), teamWeb && teamWebShow && linkTo(teamWeb)]
  const { addressLine1, addressLine2, addressLine3, city, state, zipCode } = sender
  const address = [addressLine1, addressLine2, addressLine3, city, state, zipCode].filter(Boolean).join(', ')
  return [addressShow && address, phoneOf(sender), email && mailTo(email), web && webShow && linkTo(web)]
}

const networks = { linkedin: 'LinkedIn', twitter: 'X', facebook: 'Facebook', instagram: 'Instagram' }

const networksOf = (sender: SenderDetails) =>
  (Object.keys(networks) as (keyof typeof networks)[]).map(network => {
    // A network needs both its flag and its link.
    const address = sender[`${network}Show`] && sender[`${network}Link`]
    return address && linkTo(address, networks[network])
  })

export function signatureOf(c: Call) {
  const sender = detailsOf(c)
  const { corpTitle, designations = [], firstName, jobTitle, lastName, logo = LOGO, preferredName, signature } = sender
  const { headshot, headshotShow = true, signatureShow = true, teamPhoto, teamPhotoShow = true } = sender
  const portrait = isTeam(sender) ? teamPhotoShow && teamPhoto : headshotShow && headshot
  // Designations may carry markup, such as `CIM<sup>®</sup>`, which `html` would show as text. The
  // lines below are plain and don't need this.
  const names = [preferredName || `${firstName} ${lastName}`, ...designations].map(safeMarkup)
  const lines = [jobTitle, corpTitle, ...contactLines(sender), ...networksOf(sender)].filter(Boolean)
  return html`<div class="sender">
    ${portrait ? picture(portrait, 72) : ''}
    <p>
      <b>${names.flatMap((name, index) => (index ? [', ', name] : [name]))}</b>${lines.map(line => html`<br />${line}`)}
    </p>
    ${signature && signatureShow ? picture(signature, 48) : ''} ${picture(logo, 32)}
  </div>`
}
