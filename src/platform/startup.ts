import { readStartIntents } from './intents'
import { findTenant } from './tenant'

/** Values that are settled once, before any screen exists. */
export const startup = { ssoSubdomain: '' }

/** The first thing both builds do: who sends the visitor, and what for. */
export function startUp() {
  startup.ssoSubdomain = findTenant()
  readStartIntents()
}
