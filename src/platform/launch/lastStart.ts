import { getCookie } from '../address'
import { local } from '../storage'

/** When the session was last renewed, and how long it lasts from then on, in ms. */
export interface Renewal {
  at: number
  life?: number
}

/** The key in local storage by which tabs tell each other of a renewal. */
export const renewalKey = 'sessionRenewal'

/** A guess: only the server knows. */
export function seemsSignedIn(): boolean {
  const { at, life = 0 } = local.read<Renewal>(renewalKey) ?? { at: 0 }
  return Date.now() < at + life || !!getCookie('sessionLastUpdated')
}

/** What the app noted about the user at its last start. It only makes the next start faster, so it may be out of date. */
interface LastStart {
  lang?: string
  /** How many days the feed went back; null when the server chose, false when the first page wasn't the feed. */
  daysAgo?: number | null | false
}

const key = 'habits'
export const lastStart = (): LastStart => local.read<LastStart>(key) ?? {}
export const noteStart = (found: LastStart) => local.write(key, { ...lastStart(), ...found })

/** Until the record is loaded: the language that a visitor has chosen, else that of the last user, else the browser's. */
export const startLanguage = () =>
  /^fr/i.test(local.get('language') ?? lastStart().lang ?? navigator.language) ? 'fr' : 'en'
