import { hasReturned } from '@/platform/windows'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { allTexts, currentLang, langDoc } from '@/session/LangService'
import { unsavedFor } from '@/session/unsaved'
import { fullName, getOwnersToActFor, getUUID, rememberOwner, type ActingFor } from '@/session/UserData'
import { fillText } from '@/texts/fillText'

/** What the user has begun for an owner, in words; "" for nothing. */
function unfinishedFor(oid: string): string {
  const { email, form, post, text } = langDoc.ownerBefore
  const names = unsavedFor(oid)
  const kinds = [
    { called: /^(new post|unfinished share)$/, is: post },
    { called: /^e-mail /, is: email },
    { called: /^texts$/, is: text },
  ].flatMap(({ called, is }) => (names.some(name => called.test(name)) ? is : []))
  return new Intl.ListFormat(currentLang()).format(kinds.length || !names.length ? kinds : [form])
}

/**
 * Whether the user goes on acting for the owner, as before this page was loaded. If they have loaded it again
 * themselves, they hear that this is their own account, and choose.
 */
export async function goesOnFor(before: ActingFor): Promise<boolean> {
  const isSameUser = before.user === getUUID()
  if (isSameUser && hasReturned) return true
  rememberOwner(null)
  const owner = getOwnersToActFor().find(({ oid }) => oid === before.oid)
  if (!isSameUser || !owner) return false

  await allTexts()
  const texts = langDoc.ownerBefore
  const name = { '[name]': fullName(owner) }
  const unfinished = unfinishedFor(before.oid)
  const body = [fillText(texts.body, name), unfinished && fillText(texts.unfinished, { '[entries]': unfinished })]
  const answers = noOrYes(texts.stay, fillText(texts.goOn, name))
  return !!(await confirmAlert(texts.title, body.filter(Boolean).join(' '), answers))
}
