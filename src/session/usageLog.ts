import { post } from './http'

/** Notes what the person does, for the service's own statistics. Never fails and never waits. */
export function logUser(action: string, desc: unknown = null) {
  void post('/log', { a: action, d: desc, timeZone: new Date().getTimezoneOffset() }, { quiet: true })
}
