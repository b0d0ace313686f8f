import type { SafeMarkup } from '@/platform/markup'
import { langDoc } from '@/session/LangService'
import { loader, showPopup, type PopupButton, type PopupOptions, type PopupText } from '@/session/popups'
import { root } from '@/session/root'

/** Says something; the promise settles when the person has read it. */
export async function showAlert(body: PopupText, btnName = 'OK', title: PopupText = root.appTitle): Promise<void> {
  const buttons: PopupButton[] = [{ text: btnName, type: 'button-primary' }]
  await showPopup({ title, body, buttons, outlivesRoute: true }).answer
}

/** Asks something. Without buttons of its own it offers Cancel (false) and OK (true); dismissed, it answers nothing. */
export function confirmAlert<T = boolean>(
  title: PopupText,
  body: PopupOptions['body'],
  buttons?: PopupButton<T>[],
  more: Partial<PopupOptions<T>> = {},
): Promise<T | undefined> {
  const { btnCancel, btnOk } = langDoc.controller
  const pair = [
    { text: btnCancel, value: false },
    { text: btnOk, type: 'button-primary', value: true },
  ] as PopupButton<T>[]
  return showPopup<T>({ title: title || root.appTitle, body, buttons: buttons ?? pair, ...more }).answer
}

/** Says something that one can only leave by starting again. */
export const showAlertNoClose = (body: PopupText, title: PopupText = root.appTitle) =>
  showPopup({ title, body, buttons: [], outlivesRoute: true })

let showing: ReturnType<typeof setTimeout> | undefined

/** Covers the page with the brand's loading view. A message that is already up stays. */
export function showLoader(message = '', delay = 0) {
  if (loader.shown && loader.brand) return
  clearTimeout(showing)
  showing = setTimeout(() => Object.assign(loader, { shown: true, brand: true, message }), delay)
}

const SPINNER_DELAY = 20

/** Covers the page with a plain spinner. */
export function showSpinner(message = '', delay = SPINNER_DELAY) {
  clearTimeout(showing)
  showing = setTimeout(() => Object.assign(loader, { shown: true, brand: false, message }), delay)
}

export function hideLoader() {
  clearTimeout(showing)
  Object.assign(loader, { shown: false, brand: false, message: '' })
}

export type { PopupButton, PopupText, SafeMarkup }
