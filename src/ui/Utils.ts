import { langDoc } from '@/session/LangService'
import { showPopup, type PopupButton, type PopupOptions, type PopupText } from '@/session/popups'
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

export { hideLoader, showLoader, showSpinner, whileLoading } from '@/session/loader'
