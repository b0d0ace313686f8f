import { seemsSignedIn } from '@/platform/launch/habits'
import { prepare } from '@/session/navigation'
import { loadSettings } from '@/session/UserData'

let asked: ReturnType<typeof loadSettings> | undefined

/** Finds out who is there while the page still waits for its texts. */
export function startAhead() {
  asked = loadSettings()
  // Most people go on to the feed.
  if (seemsSignedIn()) prepare('main.articles')
}

/** The record of whoever is there, a visitor's as well. */
export function findWhoIsThere() {
  const answer = asked ?? loadSettings()
  asked = undefined
  return answer
}
