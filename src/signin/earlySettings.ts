import { loadSettings } from '@/session/UserData'

let asked: ReturnType<typeof loadSettings> | undefined

/** Finds out who is there while the page still waits for its texts. */
export const startAhead = () => void (asked = loadSettings())

/** The record of whoever is there, a visitor's as well. */
export function findWhoIsThere() {
  const answer = asked ?? loadSettings()
  asked = undefined
  return answer
}
