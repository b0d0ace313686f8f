import { post } from './http'

/** For the service's own statistics. Failures don't matter. */
export function logUser(action: string, desc: unknown = null) {
  void post('/log', { a: action, d: desc, timeZone: new Date().getTimezoneOffset() }, { quiet: true })
}
