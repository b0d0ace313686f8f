import { langDoc } from './LangService'
import { showPopup, type PopupButton, type PopupOptions, type PopupText } from './popups'
import { root } from './root'

/** Settles when the user has closed it. */
export async function showAlert(body: PopupText, btnName = 'OK', title: PopupText = root.appTitle): Promise<void> {
  const buttons: PopupButton[] = [{ text: btnName, type: 'button-primary' }]
  await showPopup({ title, body, buttons, outlivesRoute: true }).answer
}

/** For a link to something that this user may not see or share. */
export const tellNoAccess = (text = langDoc.errorModal.noAccess) =>
  showAlert(text, langDoc.campaignNotifications.textButtonLabel, langDoc.errorModal.title)

export const noOrYes = (
  no: string,
  yes: string,
  look: PopupButton['type'] = 'button-primary',
): PopupButton<boolean>[] => [
  { text: no, value: false },
  { text: yes, type: look, value: true },
]

/** Asks a question, by default with Cancel (false) and OK (true). Answers nothing when the user dismisses it. */
export function confirmAlert<T = boolean>(
  title: PopupText,
  body: PopupOptions['body'],
  buttons?: PopupButton<T>[],
  more: Partial<PopupOptions<T>> = {},
): Promise<T | undefined> {
  const { btnCancel, btnOk } = langDoc.controller
  const usual = noOrYes(btnCancel, btnOk) as PopupButton<T>[]
  return showPopup<T>({ title: title || root.appTitle, body, buttons: buttons ?? usual, ...more }).answer
}

/** The user can't close it: only a new start helps. */
export const showAlertNoClose = (body: PopupText, title: PopupText = root.appTitle) =>
  showPopup({ title, body, buttons: [], outlivesRoute: true })
