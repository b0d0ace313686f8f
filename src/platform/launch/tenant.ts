/*
 * Finds the visitor's tenant from a stored value, else the referrer's parameter, else its
 * sub-domain, and keeps it in session storage.
 */
import { querystringFromStr } from '../address'
import { deployment } from '../deployment'
import { local, session } from '../storage'

/** The single-sign-on tenant that the visitor comes from, "" when there is none. */
export function findTenant(referrer = document.referrer): string {
  const stored = local.get('tenant') || session.get('tenant')
  if (stored) session.set('tenant', stored)

  const found = stored || querystringFromStr('tenant', referrer)[0] || subNameOf(referrer.toLowerCase())
  if (!found) return ''
  session.set('ssoSubdomain', found)
  local.remove('tenant')
  return found
}

function subNameOf(referrer: string): string | undefined {
  const host = referrer.match(/^https:\/\/([^/:?#]+)/)?.[1]
  if (!host || deployment.ownHosts.includes(host)) return undefined
  // The dot makes the match end at a whole label. "acme.amplisto.example" loses 16 characters and
  // the dot, which leaves "acme".
  const domain = deployment.tenantDomains.find(tenants => host.endsWith(`.${tenants}`))
  return domain && host.slice(0, -domain.length - 1)
}
