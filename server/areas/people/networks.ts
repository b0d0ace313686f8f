/*
 * Removes connected networks and connects Brevano, for the account in use and only if
 * `mayChangeNetworks` agrees. A change that can move another X account into the first place has to
 * run inside `changeAccounts`, which compares the first account before and after and then renames
 * the targets of subscriptions and shares. Brevano has its own short path: the client asks for an
 * address, the user answers on that page, and a last page leads back into the client.
 */
import { html } from 'hono/html'
import { sameTarget, splitTarget, targetKey } from '@/articles/targetKeys'
import { loginNetworks } from '@/session/types/NetworkAccount'
import * as is from '../../is'
import { answerPage } from '../../page'
import { bodyOf } from '../../request'
import { connectNetwork, removeNetwork } from '../../sample/networks'
import { textsFor } from '../../texts'
import { accountOf, area, isOwnAccount, perAccount, settingsOf, type Call } from '../../world'
import { sharesOf } from '../shares/store'
import { networkKeys } from './savedFields'

/** The connected networks. The pages that connect them are in `auth.ts`. */
export const networks = area()

/** A delegate needs the organisation's permission to change an owner's connections. */
export const mayChangeNetworks = (c: Call) =>
  isOwnAccount(c) || !!c.get('person')!.settings.entTools?.allowDelegateSocialUpdate

/** Whether Facebook gave all permissions that sharing to its pages needs. */
export const facebookGrant = perAccount(() => ({ complete: true }))

/**
 * Posts and subscriptions name the first X account only by its network. When another account gets its place, they stay
 * with theirs.
 */
export function changeAccounts(c: Call, change: () => void) {
  const settings = settingsOf(c)
  const shares = [...sharesOf(c).values()]
  // A function, because the id is read on both sides of `change`. A value taken once would hide
  // the difference.
  const firstId = () => settings.socialNetworks?.Twitter?.id
  const former = firstId()
  change()
  const present = firstId()
  // Equal ids mean that the plain key still names the same account. That includes no X account
  // before and after.
  if (former === present) return

  // If tw-maya-lindgren gives way to 50226, “Twitter” becomes “Twitter|||tw-maya-lindgren” and
  // “Twitter|||50226” becomes “Twitter”.
  const rename = (target: string) => sameTarget(target, former, present)
  // Missing targets stay missing, and the values and their order are kept; only the keys change.
  const renameIn = <T>(targets?: Record<string, T>) =>
    targets && Object.fromEntries(Object.entries(targets).map(([target, value]) => [rename(target), value]))
  for (const stream of Object.values(settings.artStreams ?? {})) stream.networks = renameIn(stream.networks)
  for (const share of shares) {
    share.socialNetworks = renameIn(share.socialNetworks)
    share.socialNetworksShared = renameIn(share.socialNetworksShared)
    share.mediaIds = renameIn(share.mediaIds)
    // An error holds the network and the account id apart, so they are joined to a key, renamed
    // and split again. The plain key has no id, which is stored as null.
    for (const error of share.errorArr ?? [])
      error.companyId = splitTarget(rename(targetKey(error.type, error.companyId))).id ?? null
  }
}

networks.get('/checkFBPermissions', c => c.json(facebookGrant(c).complete))

networks.post('/removeSocial', async c => {
  const { type, accountId } = await bodyOf(c, {
    type: is.oneOf(...networkKeys),
    accountId: is.optional(is.text),
  })
  const { controller, social } = textsFor(c)
  const record = settingsOf(c)
  const known = record.socialNetworks ?? {}
  if (!mayChangeNetworks(c)) return c.json({ error: controller.noChangeWhileDel })
  if (!known[type]) return c.json({ error: social.notConnected })

  // A login with `valid: false` still counts here; one whose `valid` is null or missing doesn't.
  const logins = loginNetworks.filter(key => known[key]?.login && (known[key].valid ?? null) !== null)
  const further = Object.keys(known.Twitter?.accounts ?? {}).length
  // The list as text equals the type only if it is the sole login: “LinkedIn” alone matches,
  // “LinkedIn,Twitter” doesn't. X with further accounts isn't the last login.
  const isLastLogin = String(logins) === type && !(type === 'Twitter' && further)
  // A request that names an account skips this check.
  if (!accountId && isLastLogin) return c.json({ error: social.lastLogin })
  changeAccounts(c, () => removeNetwork(known, type, accountId))
  return c.json(record)
})

// The sign-in to the Brevano platform.

const signIn = '/sample/brevano'

// Gives the address of the sign-in page as JSON and keeps the query of the request.
networks.post('/brevano/code/request', c => c.json(signIn + new URL(c.req.url).search))

networks.get(signIn, c =>
  answerPage(
    c,
    'Connect Brevano',
    html`<p>This page stands in for the Brevano platform. May Amplisto show what it holds for you?</p>
      <form method="post">
        <button class="main" name="connect" value="t">Connect Brevano</button>
        <button>Not now</button>
      </form>`,
  ),
)

networks.post(signIn, async c => {
  // “Not now” is a button without a name, so `connect` is missing and nothing is stored. Both
  // answers then show the same page back.
  if ((await c.req.parseBody()).connect && mayChangeNetworks(c)) connectNetwork(accountOf(c), 'Brevano')
  return answerPage(
    c,
    'One moment…',
    html`<p>Taking you back to Amplisto.</p>
      <script>
        localStorage.setItem('path', '/main/settings/account')
        location.replace('/')
      </script>`,
  )
})
