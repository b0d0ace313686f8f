import { getCookie } from '../address'
import { local } from '../storage'

/** When the session was last renewed, and the milliseconds that it lasts from then on. */
export interface Renewal {
  at: number
  life?: number
}

/** Where the tabs of a browser tell each other that the session has been renewed. */
export const renewalKey = 'sessionRenewal'

/** Whether somebody seems to be signed in; only the server knows. */
export function seemsSignedIn(): boolean {
  const { at, life = 0 } = local.read<Renewal>(renewalKey) ?? { at: 0 }
  return Date.now() < at + life || !!getCookie('sessionLastUpdated')
}

/** What a start finds out about the person. The next one counts on it, and only loses time when it errs. */
interface Habits {
  lang?: string
  /** Days that the feed went back, null when the server chose; false for somebody whose first page is another one. */
  daysAgo?: number | null | false
}

const key = 'habits'
export const habits = (): Habits => local.read<Habits>(key) ?? {}
export const noteHabits = (found: Habits) => local.write(key, { ...habits(), ...found })

/**
 * The language chosen on this device, else the one in which the person who seems to be here has read so far; on their
 * first visit, that of their browser.
 */
export const startLanguage = (): string | undefined =>
  local.get('language') ?? (seemsSignedIn() ? (habits().lang ?? navigator.language.slice(0, 2)) : undefined)
