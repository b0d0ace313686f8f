/*
 * Sorts a login's outcome by its code: a failed network is noted on `root`, a decision goes to
 * `decisions`, a known outcome with a text is explained, and an unknown code is taken as a
 * connected network. Decisions are awaited because they may have to hold the start. `explain`
 * isn't: it waits for the start, which itself waits for `handleOutcome`.
 */
import { decode } from '@/platform/address'
import { local, session } from '@/platform/storage'
import { framed, reloadTheApp } from '@/platform/windows'
import { showAlert } from '@/session/alerts'
import { noteFailure } from '@/session/auth/connectionResult'
import { outcomeOf, type Details } from '@/session/auth/outcomes'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { fillText } from '@/texts/fillText'
import { decisions } from './decisions'
import { whenStarted } from './whenStarted'

/** Explains the outcome of a login, or asks the user to decide. */
export async function handleOutcome(code: string, details: Details) {
  // `Facebook_error` gives `Facebook`; a code without that ending gives undefined and goes on
  // below.
  const network = code.match(/^(\w+)_error$/)?.[1]
  if (network) {
    root.networkError = network
    return
  }
  // `hasOwn` keeps a stored code such as `toString` from matching an inherited member.
  if (Object.hasOwn(decisions, code)) await decisions[code]!(details)
  else if (outcomeOf(code)?.says) void explain(code, details)
  else if (!outcomeOf(code)) {
    // A network was connected or renewed: the accounts screen reports that.
    root.oauthType = code
    root.refeshSocial = decode(local.take('refeshSocial') ?? '')
  }
}

async function explain(code: string, details: Details) {
  await whenStarted()
  const { title, says } = outcomeOf(code)!
  const about = {
    ...details,
    site: window.location.host,
    framed,
    member: root.enterprise,
    ssoEmail: local.get('ssoEmail') ?? '',
  }
  // `about` already holds the address, so the text can still name it.
  if (details.type === 'SSO') {
    // The user may enter another address next time.
    local.remove('ssoEmail')
    session.remove('ssoSubdomain')
  }
  const body = fillText(says!(langDoc, about), { '[AppTitle]': root.appTitle })
  noteFailure(details.type, body)
  if (title) await showAlert(body, langDoc.sharedTerms.close, title(langDoc))
  else await showAlert(body)
  // The reload waits until the user has closed the alert.
  if (code === 'uie') reloadTheApp()
}
