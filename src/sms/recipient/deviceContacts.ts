/*
 * Asks for access to the address book, lets the user pick a person, and settles on one number.
 * Each step that yields nothing ends the whole with undefined.
 */
import { device } from '@/platform/device'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { showPopup } from '@/session/popups'

/** Lets the user pick a contact in the phone's address book, and one of several numbers. */
export async function pickDeviceContact(): Promise<{ name: string; number: string } | undefined> {
  const { contacts } = device
  // A device without `contacts` takes this path too, as the missing answer counts as a refusal.
  if (!(await contacts?.requestPermission())) return void showAlert(langDoc.sms.needContactAccess)
  const picked = await contacts!.pickOne()
  if (!picked?.phones.length) return undefined
  const { name, phones } = picked
  if (phones.length === 1) return { name, number: phones[0]!.value }
  const buttons = phones.map(({ type, value }) => ({ text: `${type} ${value}`, value }))
  const number = await showPopup<string>({ title: langDoc.sms.choosePhone, buttons, dismissal: 'tap' }).answer
  return number === undefined ? undefined : { name, number }
}
