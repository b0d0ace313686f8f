import { toRaw, watch } from 'vue'
import { deployment } from '@/platform/deployment'
import { escapeHtml, sanitise } from '@/platform/markup'
import { loadMailProtocol, reloadTheApp } from '@/platform/windows'
import { removeLoginCookie } from '@/session/AppSettings'
import { allTexts, langDoc } from '@/session/LangService'
import { hideLoader, showSpinner } from '@/session/loader'
import { popups, showPopup, type PopupButton, type PopupOptions } from '@/session/popups'
import { root } from '@/session/root'
import type { ErrorAnswer, ErrorRecord } from '@/session/types/ErrorRecord'
import { fillText } from '@/texts/fillText'
import { explainShareErrors } from './shareErrors'

const RESTART_DELAY = 1000

/** Starts the app anew, on the phone with a fresh session. */
function reloadEnterprise() {
  if (deployment.app) void removeLoginCookie(true)
  showSpinner()
  setTimeout(reloadTheApp, RESTART_DELAY)
}

const restart = (text = langDoc.controller.btnOk): PopupButton => ({
  text,
  type: 'button-primary',
  onTap: reloadEnterprise,
})

/** An error that leaves no other way than to start the app anew. */
const final = (body: PopupOptions['body'], button?: string): PopupOptions => ({
  body,
  buttons: [restart(button)],
  dismissal: 'never',
})

/** How a refused or lost request is explained. */
async function explain(record: ErrorAnswer): Promise<PopupOptions | undefined> {
  const { enterpriseErrorModal, errorModal, service } = langDoc
  const { error, message } = record
  switch (error) {
    case 'pdfScan':
      // Whoever sent the file tells that it was refused.
      return undefined
    case 'oldVersion':
      return final(fillText(errorModal.msg5, { '[AppTitle]': root.appTitle }))
    case 'linkedin-init':
      return final((errorModal.msg2 + errorModal.msg2b).trim(), enterpriseErrorModal.btnLogin)
    case 'accOwnErr':
      await allTexts()
      return final(langDoc.delegationMessage.delegateLostPermission)
    case 'oauth-enterprise':
      void removeLoginCookie()
      return record.msg
        ? { body: enterpriseErrorModal.msg2, buttons: [restart()], dismissal: 'tap' }
        : { body: enterpriseErrorModal.msg1, buttons: [restart(enterpriseErrorModal.btnLogin)], dismissal: 'tap' }
  }
  if (message === 'noConnection') return explainLostConnection()
  const body = message ? sanitise(message) : service.technicalIssue
  return record.allowClose ? { body, buttons: [{ text: 'Close' }], dismissal: 'tap' } : final(body)
}

function explainLostConnection(): PopupOptions {
  const { contactEmail } = root
  return {
    body: sanitise(
      `${escapeHtml(langDoc.service.noConnection)}<a data-action="support">${escapeHtml(contactEmail)}</a>`,
    ),
    actions: { support: () => loadMailProtocol(`mailto:${contactEmail}?Subject=Support`) },
    // Who has typed something closes this and tries again.
    buttons: [restart(), { text: langDoc.sharedTerms.close, type: 'modal-close-button' }],
    dismissal: 'tap',
  }
}

const shown = () => popups.filter(({ urgent }) => urgent)

/** Above an error that is being explained, only one that says something new appears, and none above the last word. */
const isNews = ({ body }: PopupOptions) =>
  !shown().some(other => other.dismissal === 'never' || JSON.stringify(other.body) === JSON.stringify(body))

async function show(record: ErrorRecord) {
  const explaining = Array.isArray(record) ? explainShareErrors(record) : explain(record)
  const options = await explaining.catch(explainLostConnection)
  if (options && isNews(options)) {
    hideLoader()
    await showPopup({ ...options, urgent: true, outlivesRoute: true }).answer
  }
  if (!shown().length) root.errorObj = null
}

/** Explains whatever failure is put into `errorObj`, and clears it when the person has read about it. */
export const explainErrors = () =>
  watch(
    () => root.errorObj,
    record => record && void show(toRaw(record)),
    { immediate: true, flush: 'sync' },
  )
