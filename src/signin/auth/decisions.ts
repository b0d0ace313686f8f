import { deployment } from '@/platform/deployment'
import { escapeHtml, sanitise } from '@/platform/markup'
import { local } from '@/platform/storage'
import { reloadTheApp } from '@/platform/windows'
import { confirmAlert } from '@/session/alerts'
import { noteFailure } from '@/session/auth/connectionResult'
import type { Details } from '@/session/auth/outcomes'
import { get, post } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { hideLoader, showSpinner } from '@/session/loader'
import { openContactWindow } from '@/session/messages/support'
import { showPopup, type PopupOptions } from '@/session/popups'
import { root } from '@/session/root'
import { fillText } from '@/texts/fillText'
import { forgetLogins, loadEnterpriseLogin } from '../joining/enterpriseForm'
import AccountChoice from './AccountChoice.vue'
import { whenStarted } from './whenStarted'

type Redirect = { redirect?: boolean; error?: string } | null

export const confirmAttachSocialProfile = (st: string, bool: boolean) =>
  get<Redirect>('/confirmAttachSocialProfile', { st, bool })
export const confirmMultiAccount = (account: { email: string; st: string }) =>
  post<Redirect>('/confirmMultiAccount', account)

/** What a login leaves to the person, by its outcome. The server keeps the login under its token meanwhile. */
export const decisions: Record<string, (login: Details) => unknown> = {
  mc: login => chooseAccount(login),
  cc: login => void explainSignUp(login),
  uiop: login => void takeIdentityOver(login),
}

/** Asks what can't be left without an answer. */
const ask = <T>(question: Partial<PopupOptions<T>>) =>
  showPopup<T>({ buttons: [], ...question, dismissal: 'never', outlivesRoute: true }).answer

export interface MatchingAccount {
  email: string
  st: string
}

/** Several accounts match. A single one is taken at once: the start that goes on for a visitor would end the login. */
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
  // The choice was lost on its way.
  await askForAccount(accounts)
}

/** Signs in to an account and starts anew. Only a request that failed comes back from here. */
async function selectAccount(account: MatchingAccount) {
  showSpinner()
  const answer = await confirmMultiAccount(account)
  if (answer === undefined) return hideLoader()
  reloadTheApp(deployment.app)
  await new Promise(() => {})
}

/** Nobody has an account by this login: members of an organisation begin with its e-mail address and access code. */
async function explainSignUp({ type, st }: Details) {
  const known = st === 'ent'
  const signingUp = !!local.take('signupClicked')
  forgetLogins()
  await whenStarted()
  const { title, msgUser1, btnEnterprise, title1, msgEnt1, msgEnt2 } = langDoc.confirmConsumerModal
  const next = (text: string) => [{ text, type: 'button-primary' as const }]
  const question = known
    ? { title: title1, body: `${msgEnt1}, ${msgEnt2}`, buttons: next(langDoc.intro.btnNext) }
    : { title, ...withSupport(`${msgUser1}.`, ['LI', 'TW', 'FB'].includes(type)), buttons: next(btnEnterprise) }
  if (!signingUp) await ask(question)
  loadEnterpriseLogin(true, signingUp || !known)
}

/** A text, and below it whom to write to for somebody who thinks that they have an account. */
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

/** The network account is tied to somebody else: should it be theirs from now on? */
async function takeIdentityOver({ st, type }: Details) {
  await whenStarted()
  const { socialAccountWarningTitle, socialAccountWarningMsg, socialMediaWithOtherEnterpriseAccount } =
    langDoc.controller
  const question = st ? socialAccountWarningMsg : socialMediaWithOtherEnterpriseAccount
  if (!st) noteFailure(type, question)
  const takeOver = await confirmAlert(socialAccountWarningTitle, question, undefined, { outlivesRoute: true })
  if (!st) return
  const answer = await confirmAttachSocialProfile(st, !!takeOver)
  if (!answer?.redirect) return
  // The accounts screen reports it, like any other connection, once the app has started anew.
  if (type) local.set('authType', type)
  reloadTheApp(true)
}
