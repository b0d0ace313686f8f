import { readStartIntents } from './launch/intents'
import { findTenant } from './launch/tenant'

/** Values that are settled once, before any screen exists. */
export const startup = { ssoSubdomain: '' }

/** The first thing both builds do: who sends the visitor, and what for. */
export function startUp() {
  startup.ssoSubdomain = findTenant()
  readStartIntents()
}
