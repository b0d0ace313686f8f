import { setInitLang } from '@/session/LangService'
import { root } from '@/session/root'
import { loadSettings, user } from '@/session/UserData'

/** Finds out who is there, and reads their language; says whether anybody is. */
export async function findPerson(): Promise<boolean> {
  if (root.userSignedIn) return true
  await loadSettings()
  await setInitLang()
  root.enterprise = !!user.settings.entTools
  return (root.userSignedIn = !!user.settings.uuid)
}
