import { expectsFeed } from '@/platform/launch/ahead'
import { prepare } from '@/session/navigation'
import { loadSettings } from '@/session/UserData'

let asked: ReturnType<typeof loadSettings> | undefined

/** Finds out who is there while the page still waits for its texts. */
export function startAhead() {
  asked = loadSettings()
  if (expectsFeed()) prepare('main.articles')
}

/** The record of whoever is there, a visitor's as well. */
export function findWhoIsThere() {
  const answer = asked ?? loadSettings()
  asked = undefined
  return answer
}
