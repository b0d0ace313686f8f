/*
 * Turns the results of a share into at most one popup, although several things may have gone
 * wrong. Results already warned about are dropped, `sort` groups the others by `tcStatus`, and the
 * first group that applies is explained: profile warnings, then missing compliance engines, then
 * lost authorisations. `sort` also marks networks as invalid in `user.settings`, and
 * `askToSignInAgain` later reads that mark to choose its buttons. Undefined means that there is
 * nothing to show.
 */
import { escapeHtml, sanitise } from '@/platform/markup'
import { session } from '@/platform/storage'
import { validateAllCompliantAccounts } from '@/session/AppSettings'
import { authTypes } from '@/session/auth/address'
import { loadAuthWin } from '@/session/auth/window'
import { allTexts, langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import { keepOpen, type PopupButton, type PopupOptions } from '@/session/popups'
import type { ShareNowError } from '@/session/types/ErrorRecord'
import { mainAcc, mayConnect, currentAccountName, reloadSettings, user } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { loadExternalWin } from '../externalLinks'

/** For a share sent at once that some networks didn't take: one result for each network. */
export async function explainShareErrors(results: ShareNowError[]): Promise<PopupOptions | undefined> {
  // Must come first: `sort` and the functions that build the popups read `langDoc`.
  await allTexts()
  const { reauthorise, unconnected, checkFailed, pending } = sort(results.filter(isNew))
  if (checkFailed || pending.length) {
    // Noted before the popup is shown, so a second share that fails meanwhile doesn't bring the
    // same warning. On a Wednesday the key is `_profileError_3`.
    if (checkFailed) session.set(checkWarnedKey(), 'true')
    if (pending.length) user.showedProfileMessage = true
    void reloadSettings()
    return warnOfProfiles(pending)
  }
  if (unconnected.length) {
    // Not awaited: the popup needn't wait for fresh settings, as the account names are already
    // collected.
    void reloadSettings()
    return askForComplianceEngine(unconnected)
  }
  return reauthorise ? askToSignInAgain(reauthorise) : undefined
}

/** A failed profile check is told once a weekday, pending profiles once until the app starts again. */
const checkWarnedKey = () => `_profileError_${new Date().getDay()}`
/**
 * Only status 4 and 5 are ever held back; the other results pass each time.
 */
const isNew = ({ tcStatus }: ShareNowError) =>
  !(tcStatus === 4 && session.get(checkWarnedKey())) && !(tcStatus === 5 && user.showedProfileMessage)

/** Stops at a message from a network itself, which is shown first. */
function sort(results: ShareNowError[]) {
  const found = { reauthorise: '', unconnected: [] as string[], checkFailed: false, pending: [] as string[] }
  for (const result of results) {
    const { tcStatus, type, message } = result
    if (tcStatus === 3) found.unconnected.push(accountName(result))
    if (tcStatus === 4) found.checkFailed = true
    if (tcStatus === 5) found.pending.push(accountName(result))
    // Status 2 counts only for "IG"; for another network it is passed over.
    if (tcStatus === 1 || (tcStatus === 2 && type === 'IG')) {
      found.reauthorise = message || `${langDoc.errorModal.msg3} ${langDoc.errorModal.msg4}`
      // Ends the loop before the network is marked. With LinkedIn at 1, Twitter at 1 with "M" and
      // Facebook at 1, the text is "M", only LinkedIn is marked here, and Facebook is never looked
      // at.
      if (message) break
      const network = user.settings.socialNetworks?.[type]
      if (network && tcStatus === 1) network.valid = false
    }
  }
  return found
}

/** "Twitter: handle", or "LinkedIn Company Page: handle". */
function accountName({ type, companyId }: ShareNowError): string {
  const network = user.settings.socialNetworks?.[type]
  // With a `companyId` the handle is that of the company's account. If none is found, the bare
  // type stands for the account, such as "LinkedIn".
  const handle = companyId ? network?.accounts?.[companyId]?.handle : network?.handle
  if (!handle) return type
  // A Twitter account with a `companyId` reads "Twitter : handle", as "Company Page" is only for
  // the other networks.
  return type + (!companyId ? ': ' : type === 'Twitter' ? ' : ' : ' Company Page: ') + handle
}

function askToSignInAgain(body: string): PopupOptions {
  const { signinLI, signinTW, signinFB } = langDoc.social
  const logins = [
    ['LinkedIn', signinLI],
    ['Twitter', signinTW],
    ['Facebook', signinFB],
  ] as const
  // Goes by the settings, not by the results, so a network already marked invalid gets a button
  // too. One that is absent, or whose `valid` isn't exactly false, gets none.
  const buttons = logins
    .filter(([network]) => user.settings.socialNetworks?.[network]?.valid === false)
    .map(([network, text]): PopupButton => ({ text, type: 'button-primary', onTap: () => signIn(network) }))
  return {
    title: langDoc.errorModal.msg1,
    body,
    buttons: [...buttons, { text: langDoc.sharedTerms.close }],
    dismissal: 'tap',
  }
}

function signIn(network: keyof typeof authTypes) {
  void loadAuthWin(authTypes[network], true)
  // The popup stays, so that the user can sign in to a second network from it.
  return keepOpen
}

async function askForComplianceEngine(accounts: string[]): Promise<PopupOptions | undefined> {
  const answer = await validateAllCompliantAccounts()
  // Without an answer no popup appears.
  if (!answer) return undefined
  const { connectAccountToCompliance, connectAccountToComplianceLink, connectAccountToComplianceFooter } =
    langDoc.controller
  // The attribute ties the link to `actions.connect` below, so the two names must stay the same.
  const link = fillText(connectAccountToComplianceLink, { '[EntityConfigLink]': 'data-action="connect"' })
  const paragraphs = [
    connectAccountToCompliance,
    accounts.map(escapeHtml).join('<br/>'),
    answer.installLink ? link : '',
    escapeHtml(connectAccountToComplianceFooter),
  ]
  // `filter(Boolean)` drops the link's empty paragraph when there is no `installLink`, which would
  // otherwise leave a double gap.
  return {
    title: langDoc.errorModalCompliantAccount.title,
    body: sanitise(paragraphs.filter(Boolean).join('<br/><br/>')),
    actions: { connect: () => void loadExternalWin(answer.installLink, true) },
    buttons: [{ text: langDoc.errorModalCompliantAccount.btnOk, type: 'button-primary' }],
    dismissal: 'tap',
  }
}

function warnOfProfiles(pending: string[]): PopupOptions {
  const { profileTitle, msg5, ownersProfiles, btnDismiss, btnGoTo } = langDoc.errorModalCompliantAccount
  // Escaped because the names are put into a text that is then read as markup. `pending` is empty
  // when only the profile check has failed.
  const names = { '[ExpiredAccounts]': escapeHtml(pending.join(', ')), '[owner]': escapeHtml(currentAccountName()) }
  const toAccounts = { text: btnGoTo, type: 'button-primary', onTap: () => void go('main.settings.account') } as const
  return {
    title: profileTitle,
    body: sanitise(fillText(mainAcc() ? msg5 : ownersProfiles, names)),
    buttons: [{ text: btnDismiss }, ...(mayConnect() ? [toAccounts] : [])],
  }
}
