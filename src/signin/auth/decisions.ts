import { deployment } from '@/platform/deployment'
import { escapeHtml, sanitise } from '@/platform/markup'
import { local } from '@/platform/storage'
import { reloadTheApp } from '@/platform/windows'
import { confirmAlert } from '@/session/alerts'
import { noteFailure } from '@/session/auth/connectionResult'
import type { Details } from '@/session/auth/outcomes'
import { get, post } from '@/session/http'
import { allTexts, langDoc } from '@/session/LangService'
import { hideLoader, showSpinner } from '@/session/loader'
import { openContactWindow } from '@/session/messages/support'
import { showPopup, type PopupOptions } from '@/session/popups'
import { root } from '@/session/root'
import { fillText } from '@/texts/fillText'
import { joinProof, loadEnterpriseLogin } from '../joining/enterpriseForm'
import AccountChoice from './AccountChoice.vue'
import { whenStarted } from './whenStarted'

type Redirect = { redirect?: boolean; error?: string } | null

export const confirmAttachSocialProfile = (st: string, bool: boolean) =>
  get<Redirect>('/confirmAttachSocialProfile', { st, bool })
export const confirmMultiAccount = (account: { email: string; st: string }) =>
  post<Redirect>('/confirmMultiAccount', account)

/** Login outcomes about which the user decides. Meanwhile the server keeps the login under its token `st`. */
export const decisions: Record<string, (login: Details) => unknown> = {
  mc: login => chooseAccount(login),
  cc: login => void explainSignUp(login),
  uiop: login => void askToMoveNetworkAccount(login),
}

/** The user can't close the question without an answer. */
const ask = <T>(question: Partial<PopupOptions<T>>) =>
  showPopup<T>({ buttons: [], ...question, dismissal: 'never', outlivesRoute: true }).answer

export interface MatchingAccount {
  email: string
  st: string
}

/** A single account is selected before the start goes on: for a visitor, the start would end the login. */
async function chooseAccount({ errorTxt, st }: Details) {
  const accounts = errorTxt.split(',').map(email => ({ email, st }))
  if (accounts.length === 1) return selectAccount(accounts[0]!)
  void whenStarted().then(() => askForAccount(accounts))
}

async function askForAccount(accounts: MatchingAccount[]) {
  const question = { title: langDoc.intro.chooseAccount, body: AccountChoice, props: { accounts } }
  const account = await ask<MatchingAccount>(question)
  if (!account) return
  await selectAccount(account)
  // The request failed.
  await askForAccount(accounts)
}

/** Signs in and reloads the page. Returns only when the request failed. */
async function selectAccount(account: MatchingAccount) {
  showSpinner()
  const answer = await confirmMultiAccount(account)
  if (answer === undefined) return hideLoader()
  reloadTheApp(deployment.app)
  await new Promise(() => {})
}

/** No account has this login. Members of an organisation sign up with their e-mail address and its access code. */
async function explainSignUp({ type, st }: Details) {
  const known = st === 'ent'
  const signingUp = !!local.take('signupClicked')
  joinProof.write(undefined)
  await whenStarted()
  await allTexts()
  const { title, msgUser1, btnEnterprise, title1, msgEnt1, msgEnt2 } = langDoc.confirmConsumerModal
  const next = (text: string) => [{ text, type: 'button-primary' as const }]
  const question = known
    ? { title: title1, body: `${msgEnt1}, ${msgEnt2}`, buttons: next(langDoc.intro.btnNext) }
    : { title, ...withSupport(`${msgUser1}.`, ['LI', 'TW', 'FB'].includes(type)), buttons: next(btnEnterprise) }
  if (!signingUp) await ask(question)
  loadEnterpriseLogin(true, signingUp || !known)
}

/** Adds help for users who think that they have an account. */
function withSupport(text: string, offered: boolean): Pick<PopupOptions, 'body' | 'actions'> {
  if (!offered) return { body: text }
  const { findAccount1, findAccountSubject, findAccountBody } = langDoc.confirmConsumerModal
  const { contactEmail } = deployment
  const help = fillText(findAccount1, { '[AppTitle]': root.appTitle })
  return {
    body: sanitise(
      `${escapeHtml(text)}<br/><br/>${escapeHtml(help)}<a data-action="support">${escapeHtml(contactEmail)}</a>`,
    ),
    actions: { support: () => openContactWindow(false, contactEmail, findAccountSubject, findAccountBody) },
  }
}

/** The network account belongs to another user here: asks whether it should belong to this one. */
async function askToMoveNetworkAccount({ st, type }: Details) {
  await whenStarted()
  const { socialAccountWarningTitle, socialAccountWarningMsg, socialMediaWithOtherEnterpriseAccount } =
    langDoc.controller
  const question = st ? socialAccountWarningMsg : socialMediaWithOtherEnterpriseAccount
  if (!st) noteFailure(type, question)
  const moves = await confirmAlert(socialAccountWarningTitle, question, undefined, { outlivesRoute: true })
  if (!st) return
  const answer = await confirmAttachSocialProfile(st, !!moves)
  if (!answer?.redirect) return
  // After the reload the accounts screen reports the connection.
  if (type) local.set('authType', type)
  reloadTheApp(true)
}
