/*
 * Lets owners ask colleagues to be their delegates, and lets delegates accept, decline or leave. A
 * request is checked against the organisation's rules and stored as a link on both sides, in the
 * owner's delegates and the delegate's accOwners. In a supervised account it first waits for
 * /sample/approve; elsewhere the invitation is sent at once. Ending a delegation has to remove
 * both records. Throughout, the settings are those of the account being acted for, while `person`
 * is whoever signed in.
 */
import { html } from 'hono/html'
import type { DelegateRequest } from '@/accounts/delegation/DelegationService'
import type { DelegationGrant, DelegationLink, DelegationRight } from '@/session/types/DelegationLink'
import type { EntTools } from '@/session/types/EntTools'
import { forSearch } from '@/ui/format/forSearch'
import { ownerFor, refuse } from '../../guard'
import * as is from '../../is'
import { answerPage } from '../../page'
import { bodyOf } from '../../request'
import { colleaguesIn, linkDelegate, type Colleague } from '../../sample/delegations'
import type { Person } from '../../sample/person'
import { textsFor } from '../../texts'
import { accountOf, area, isOwnAccount, personWith, settingsOf, type Call } from '../../world'
import { isSupervised } from './account'
import { textMails } from './membership'

/** Account owners and their delegates. */
export const delegation = area()

/**
 * Also sent to the client with code 3, so that it can name the permitted domains.
 */
const domains = ['northlight.example', 'northlight-partners.example']

/** Only the owner may change the delegates, or an administrator who acts for the owner. */
function mayManage(c: Call) {
  // The uuid belongs to the account in use, but the adminDelegate links are those of the signed-in
  // person. An administrator passes only if one of the links points to this very account.
  const { uuid, entTools } = settingsOf(c)
  const administers = Object.values(c.get('person')!.settings.entTools?.adminDelegate ?? {})
  return !!entTools?.allowDel && (isOwnAccount(c) || administers.some(({ oid }) => oid === uuid))
}

/** The client has its own text for each of these codes. */
function reasonAgainst(owner: Person, email: string, colleague?: Colleague) {
  // The first rule that applies decides the code, so the order matters: an unknown address in a
  // foreign domain gives 3, not 4. The checks below the fourth rely on the colleague being there.
  if (email === owner.settings.profile?.email) return { error: '2' }
  if (!domains.includes(email.split('@')[1]!)) return { error: '3', domains }
  if (!colleague) return { error: '4' }
  if (colleague.deactivated) return { error: '5' }
  // A colleague may have no person record. The tools are then undefined and neither of the last
  // two rules applies.
  const tools = colleague.person?.settings.entTools
  if (tools?.allowSuperPublisher) return { error: '6' }
  if (Object.keys(tools?.delegates ?? {}).length) return { error: '1' }
  return undefined
}

/** The rights that the organisation allows, in the form in which they are stored. */
function grantOf(
  wanted: Record<DelegationRight, boolean>,
  { clientDelPerm }: EntTools,
): Omit<DelegationGrant, 'activated'> {
  // A right needs both the wish and the organisation's consent. eCommunication depends on content
  // as well: if content is wanted but not allowed, both become 0.
  const content = wanted.content && clientDelPerm?.allowContent ? 1 : 0
  const profile = wanted.profile && clientDelPerm?.allowProfile ? 1 : 0
  return { content, profile, eCommunication: content && wanted.eCommunication ? 1 : 0 }
}

// Handles three requests: a new delegate, a repeated invitation and changed rights. The last two
// need an existing link, the first needs that there is none.
delegation.post('/requestDelegate', async c => {
  const asked = await bodyOf(c, {
    email: is.text,
    permissions: is.record<DelegateRequest['permissions']>({}),
    resend: is.optional(is.flag),
    updateBool: is.optional(is.flag),
  })
  const texts = textsFor(c)
  if (!mayManage(c)) return refuse(c, texts.delegationMessage.notActualUid)

  const owner = accountOf(c)
  const tools = owner.settings.entTools!
  const email = asked.email.toLowerCase()
  // Deactivated links don't count as known, so such a person can be asked anew.
  const known = Object.values(tools.delegates ?? {}).find(link => link.email === email && !link.deactivated)
  const invite = () =>
    textMails(c).push(`${email}: ${owner.settings.profile!.firstName} asks you to be their delegate.`)

  // If both flags are set, the invitation is repeated and the rights stay as they are.
  if (asked.resend || asked.updateBool) {
    if (!known) return refuse(c, texts.delegationMessage.delegateNotFound)
    if (asked.resend) invite()
    else Object.assign(known.permissions!, grantOf(asked.permissions, tools))
    return c.json({})
  }

  if (known) return refuse(c, texts.delegationCtrl.alreadyRequested)
  const colleague = colleaguesIn(c.get('world').people).find(colleague => colleague.email === email)
  const reason = reasonAgainst(owner, email, colleague)
  if (reason) return c.json(reason)
  // Three states: false waits for the administrator, true has been approved, and undefined never
  // needed approval. /sample/approve looks for exactly false.
  const approved = isSupervised(c) ? false : undefined
  // The colleague exists here, since reasonAgainst returns code 4 otherwise. The link starts with
  // `activated: 0`, and /acceptOwnersAccount sets it to 1.
  linkDelegate(owner, colleague!, { activated: 0, ...grantOf(asked.permissions, tools) }, approved)
  if (approved === undefined) invite()
  return c.json({ message: approved === undefined ? '1' : '2' })
})

/** The organisation's administrator approves all open requests. */
delegation.get('/sample/approve', c => {
  // Goes through all people of the world, not just the current account. Linking again with the
  // stored permissions keeps the rights that were asked for.
  const { people } = c.get('world')
  const colleagues = new Map(colleaguesIn(people).map(colleague => [colleague.id, colleague]))
  for (const owner of people.values())
    for (const { oid, approved, permissions } of Object.values(owner.settings.entTools?.delegates ?? {}))
      if (approved === false) linkDelegate(owner, colleagues.get(oid)!, permissions!, true)
  return answerPage(c, 'Approved', html`<p>The new delegates are asked at their next start.</p>`)
})

delegation.get('/getValidDelegates', c => {
  const typed = forSearch(c.req.query('email'))
  const asked = Object.values(settingsOf(c).entTools?.delegates ?? {}).map(({ email }) => email)
  // Applies the same rules as /requestDelegate, so colleagues who would be turned down there are
  // not proposed.
  const fitting = colleaguesIn(c.get('world').people)
    .filter(({ email, firstName, lastName }) => forSearch(`${email} ${firstName} ${lastName}`).includes(typed))
    .filter(colleague => !asked.includes(colleague.email) && !reasonAgainst(accountOf(c), colleague.email, colleague))
  return c.json(fitting.map(({ email, firstName, lastName }) => ({ email, firstName, lastName })))
})

// Ending and accepting: each changes the records of both sides.

const removeLinks = (links: Record<string, DelegationLink> | undefined, oid: string | undefined) => {
  // Searches by oid because the key of a link can differ from it. Object.entries makes a list
  // beforehand, so deleting inside the loop skips nothing.
  for (const [key, link] of Object.entries(links ?? {})) if (link.oid === oid) delete links![key]
}

delegation.delete('/removeDelegate', c => {
  if (!mayManage(c)) return refuse(c, textsFor(c).delegationMessage.notActualUid)
  const { uuid, entTools } = settingsOf(c)
  // `duid` is the key of the link, whereas the other side is found through the link's oid.
  const link = entTools!.delegates?.[c.req.query('duid') ?? '']
  if (!link) return refuse(c, textsFor(c).delegationMessage.delegateNotFound)
  removeLinks(entTools!.delegates, link.oid)
  removeLinks(personWith(c, link.oid)?.settings.entTools?.accOwners, uuid)
  return c.json({})
})

/** Ends a delegation from the delegate's side. */
function leaveOwner(c: Call, auid: string | undefined) {
  // Looks among the account owners first, then among the administrator's links. Without a match in
  // either, nothing changes.
  const { uuid, entTools } = settingsOf(c)
  const links = [entTools?.accOwners, entTools?.adminDelegate].find(owners => owners?.[auid ?? ''])
  if (!links) return refuse(c, textsFor(c).delegationMessage.advisorNotFound)
  // The oid has to be read before the link is deleted, as it leads to the owner's record.
  const { oid } = links[auid!]!
  delete links[auid!]
  // Only a link from accOwners has a counterpart among the owner's delegates, so an
  // administrator's link ends on this side alone.
  if (links === entTools?.accOwners) removeLinks(personWith(c, oid)?.settings.entTools?.delegates, uuid)
  return c.json({})
}

// Declining is the same as leaving: it removes the records of both sides.
delegation.post('/acceptOwnersAccount', async c => {
  const { oid: auid, acceptBool } = await bodyOf(c, { oid: is.text, acceptBool: is.flag })
  if (!acceptBool) return leaveOwner(c, auid)
  const link = settingsOf(c).entTools?.accOwners?.[auid]
  if (!link) return refuse(c, textsFor(c).delegationMessage.advisorNotFound)
  link.permissions!.activated = 1
  return c.json({})
})

delegation.delete('/removeAdvisor', c => leaveOwner(c, c.req.query('auid')))
// This link has the fixed key "_", so the client sends no id.
delegation.delete('/removeTempAdvisor', c => leaveOwner(c, '_'))

delegation.post('/notifyAccountOwnerReco', async c => {
  const { oid } = await bodyOf(c, { oid: is.text })
  const owner = ownerFor(c, c.get('person')!, oid)
  if (!owner) return refuse(c, textsFor(c).delegationMessage.advisorNotFound)
  const { email } = owner.settings.profile!
  textMails(c).push(`${email}: ${settingsOf(c).profile!.firstName} has recommended content for you.`)
  return c.json({})
})

// Reviews of an owner's profiles by the compliance vendor.

const networks: Record<string, string> = { LI: 'LinkedIn', TW: 'X', FB: 'Facebook' }

/** Always refused for Facebook, to show what that looks like. */
delegation.get('/getProfileReviewLink', c => {
  const { ownerUUID, network = '', id = '', delName = '' } = c.req.query()
  if (network === 'FB') return c.json({ error: textsFor(c).NGComplianceMessage.cannotReviewProfile })
  // Without an ownerUUID the review concerns the account in use. The names of these parameters
  // must match those that /sample/review reads.
  const query = new URLSearchParams({ of: ownerUUID || settingsOf(c).uuid!, network, id, by: delName })
  return c.json({ url: `/sample/review?${query}` })
})

delegation.get('/sample/review', c => {
  const { of, network = '', id, by } = c.req.query()
  const profile = personWith(c, of)?.settings.profile
  if (!profile) return c.notFound()
  return answerPage(
    c,
    'Profile review',
    html`<p>This page stands in for the compliance vendor.</p>
      <p>
        ${by} asks for a review of ${profile.firstName} ${profile.lastName} on ${networks[network]}${id && ` (${id})`}.
      </p>`,
  )
})
