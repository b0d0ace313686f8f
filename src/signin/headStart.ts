import { getCookie } from '@/platform/address'
import { prepare } from '@/session/navigation'
import { loadSettings } from '@/session/UserData'

let asked: ReturnType<typeof loadSettings> | undefined

/** Finds out who is there while the page still waits for its texts. */
export function startAhead() {
  asked = loadSettings()
  // Somebody has just signed in, and most people go on to the feed.
  if (getCookie('sessionLastUpdated')) prepare('main.articles')
}

/** The record of whoever is there, a visitor's as well. */
export function findWhoIsThere() {
  const answer = asked ?? loadSettings()
  asked = undefined
  return answer
}
