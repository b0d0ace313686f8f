/*
 * Lists the e-mails that have gone out and shows the copy of a single recipient. Campaigns and
 * signature depend on the account set in the context, so both ways in choose an account that the
 * signed-in person may use and set it before they read anything.
 */
import { html } from 'hono/html'
import { ownerFor } from '../../guard'
import { area, type Call } from '../../world'
import { campaignsOf, type Sent } from './campaigns'
import { singleMessage } from './library'
import { previewPage } from './preview'
import { letTimePass } from './sending'

/** The e-mails that clients have got, as the sample mailbox shows them. */
export const mailbox = area()

/**
 * Longer lists of recipients are cut here, while the number shown above the names still counts
 * everyone.
 */
const MOST_NAMES = 100

const wordsOf = (c: Call, { customizationid }: Sent) => campaignsOf(c).customizations.get(customizationid)

function sentRow(c: Call, oid: string, sent: Sent) {
  const { id, at, ecommid, to } = sent
  const subject = wordsOf(c, sent)?.subject || singleMessage(c, ecommid)?.Subject
  const address = `/sample/mail/${encodeURIComponent(oid)}/${encodeURIComponent(id)}`
  return html`<li>
    <details>
      <summary>${subject}</summary>
      <p>${new Date(at).toUTCString()}, to ${to.length}:</p>
      <ul>
        ${to
          .slice(0, MOST_NAMES)
          .map(
            ({ id, firstname, lastname, email }) =>
              html`<li><a href="${address}/${id}">${firstname} ${lastname}</a>, ${email}</li>`,
          )}
      </ul>
    </details>
  </li>`
}

/** What has gone out for the user and for the owners whose delegate they are, the newest first. */
export function sentMails(c: Call) {
  const person = c.get('person')
  // With nobody signed in, no account passes and the list is empty.
  const accounts = [...c.get('world').people.values()].filter(
    account => person && (account === person || ownerFor(c, person, account.settings.uuid!)),
  )
  const rows = accounts.flatMap(account => {
    // The order matters: the account is set first, then e-mails that are due go out, and only then
    // are the sent ones read. The rows are built in the same step, because their words come from
    // this account too.
    c.set('account', account)
    letTimePass(c)
    const sent = campaignsOf(c).sent.filter(({ failure }) => !failure)
    return sent.map(email => ({ at: email.at, row: sentRow(c, account.settings.uuid!, email) }))
  })
  return rows.sort((a, b) => b.at - a.at).map(({ row }) => row)
}

mailbox.get('/sample/mail/:account/:id/:to', c => {
  const person = c.get('person')
  const { account: oid, id, to } = c.req.param()
  const account = person && (person.settings.uuid === oid ? person : ownerFor(c, person, oid))
  if (!account) return c.notFound()
  c.set('account', account)
  const sent = campaignsOf(c).sent.find(email => email.id === id)
  const message = sent && singleMessage(c, sent.ecommid)
  // Contact ids are numbers, but the path holds text. Someone who wasn't a recipient gets the same
  // 404 as an unknown e-mail.
  const recipient = sent?.to.find(contact => String(contact.id) === to)
  return message && recipient ? previewPage(c, message, wordsOf(c, sent), recipient) : c.notFound()
})
