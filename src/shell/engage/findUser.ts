import { setInitLang } from '@/session/LangService'
import { root } from '@/session/root'
import { loadSettings, user } from '@/session/UserData'

/** Loads the user's record and language. Answers whether a user is signed in. */
export async function findUser(): Promise<boolean> {
  if (root.userSignedIn) return true
  await loadSettings()
  await setInitLang()
  root.enterprise = !!user.settings.entTools
  return (root.userSignedIn = !!user.settings.uuid)
}
