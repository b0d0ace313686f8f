import { toRaw, watch } from 'vue'
import { whenConnected, isConnected, offline as lost } from '@/platform/connection/connection'
import { deployment } from '@/platform/deployment'
import { escapeHtml, sanitise } from '@/platform/markup'
import { hasNewerCode } from '@/platform/newVersion'
import { loadMailProtocol, reloadTheApp } from '@/platform/windows'
import { asAct } from '@/session/acts'
import { removeLoginCookie } from '@/session/AppSettings'
import { allTexts, langDoc } from '@/session/LangService'
import { isLeaving } from '@/session/leaving'
import { hideLoader, showSpinner } from '@/session/loader'
import { closeAllErrorModals, keepOpen, popups, showPopup, type PopupButton, type PopupOptions } from '@/session/popups'
import { root } from '@/session/root'
import type { ErrorAnswer, ErrorRecord } from '@/session/types/ErrorRecord'
import { fillText } from '@/texts/fillText'
import { tellNotLoaded, wasToldSince } from './notLoaded'
import { explainShareErrors } from './shareErrors'

const RESTART_DELAY = 1000

/** Starts the app again, on the phone with a new session. Not without a connection: the page would stay empty. */
async function reloadEnterprise(keepAddress: boolean) {
  if (!(await isConnected())) return tellNotLoaded()
  closeAllErrorModals()
  if (deployment.app) void removeLoginCookie(true)
  showSpinner()
  setTimeout(reloadTheApp, RESTART_DELAY, keepAddress)
}

/** By default, the next start opens the first page: the present one may be the problem. */
const restart = (text = langDoc.controller.btnOk, keepAddress = false): PopupButton => ({
  text,
  type: 'button-primary',
  onTap() {
    void reloadEnterprise(keepAddress)
    return keepOpen
  },
})

type Explanation = PopupOptions & {
  /** Settles when the problem is solved, which closes the popup. */
  solved?: Promise<void>
}

/** For an error after which the app can only start again. */
const fatal = (body: PopupOptions['body'], button = restart()): PopupOptions => ({
  body,
  buttons: [button],
  dismissal: 'never',
})

async function explain(record: ErrorAnswer): Promise<Explanation | undefined> {
  const { enterpriseErrorModal, errorModal, service } = langDoc
  const { error, message } = record
  if (record.inPassing && !isLeaving()) return void tellNotLoaded()
  switch (error) {
    case 'pdfScan':
      // The upload itself tells that the file was refused.
      return undefined
    case 'tooLarge':
      return { body: service.tooLarge, buttons: [{ text: langDoc.sharedTerms.close }], dismissal: 'tap' }
    case 'oldVersion':
      return (await hasNewerCode()) ? fatal(fillText(errorModal.msg5, { '[AppTitle]': root.appTitle })) : undefined
    case 'linkedin-init':
      return fatal((errorModal.msg2 + errorModal.msg2b).trim(), restart(enterpriseErrorModal.btnLogin, true))
    case 'accOwnErr':
      await allTexts()
      return {
        body: langDoc.delegationMessage.delegateLostPermission,
        // What the user was writing for the owner can still be copied.
        buttons: [{ text: langDoc.sharedTerms.close, type: 'button-light' }, restart(langDoc.taball.btnRefresh)],
        dismissal: 'tap',
      }
    case 'oauth-enterprise':
      void removeLoginCookie()
      return record.msg
        ? { body: enterpriseErrorModal.msg2, buttons: [restart()], dismissal: 'tap' }
        : { body: enterpriseErrorModal.msg1, buttons: [restart(enterpriseErrorModal.btnLogin)], dismissal: 'tap' }
  }
  if (message === 'noConnection') return explainLostConnection()
  // The page has lost its right to load anything, and says so.
  if (record.allowClose && popups.some(popup => popup.body === errorModal.accessEnded)) return undefined
  const body = message ? sanitise(message) : service.technicalIssue
  return record.allowClose ? { body, buttons: [{ text: langDoc.sharedTerms.close }], dismissal: 'tap' } : fatal(body)
}

/** Offers to start again only when the server can be reached. */
async function explainLostConnection(): Promise<Explanation | undefined> {
  const { contactEmail } = root
  const { noConnection, offline } = langDoc.service
  const wasLost = lost.value
  const failedAt = Date.now()
  const ok: PopupButton = { text: langDoc.controller.btnOk, type: 'button-primary' }
  const connected = await isConnected()
  if (wasToldSince(failedAt)) return undefined
  if (!connected) return { body: offline, buttons: [ok], dismissal: 'tap', solved: whenConnected() }
  // The connection is back: the next click works.
  if (wasLost) return undefined
  return {
    body: sanitise(`${escapeHtml(noConnection)}<a data-action="support">${escapeHtml(contactEmail)}</a>`),
    actions: { support: () => loadMailProtocol(`mailto:${contactEmail}?Subject=Support`) },
    buttons: [{ ...restart(langDoc.taball.btnRefresh), type: 'button-light', takesAway: true }, ok],
    dismissal: 'tap',
  }
}

const shown = () => popups.filter(({ urgent }) => urgent)

/** A second popup appears only if it says something else, and never above a fatal error. */
const isNew = ({ body }: PopupOptions) =>
  !shown().some(other => other.dismissal === 'never' || JSON.stringify(other.body) === JSON.stringify(body))

async function show(record: ErrorRecord) {
  const explaining: Promise<Explanation | undefined> = Array.isArray(record)
    ? explainShareErrors(record)
    : explain(record)
  // What went wrong is told in the account to which it belongs.
  const explanation = await asAct(explaining.catch(explainLostConnection))
  if (explanation && isNew(explanation)) {
    const { solved, ...options } = explanation
    hideLoader()
    const popup = showPopup({ ...options, urgent: true, outlivesRoute: true })
    void solved?.then(() => popup.close())
    await popup.answer
  }
  if (!shown().length) root.errorObj = null
}

/** Shows a popup for each failure in `root.errorObj`, which is cleared when the user has closed it. */
export const explainErrors = () =>
  watch(
    () => root.errorObj,
    record => record && void show(toRaw(record)),
    { immediate: true, flush: 'sync' },
  )
