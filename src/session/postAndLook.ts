import { send } from './http'
import { root } from './root'

interface Change {
  body: unknown
  /** Asks the server whether the change is there; nothing when that can't be found out. */
  isThere: () => Promise<boolean | undefined>
  /** The status of an answer that says so, if not every answer does. */
  status?: number
}

/**
 * Posts a change. If the answer gets lost, it looks whether the change has arrived. Answers whether the server has it; if
 * not, the user has been told.
 */
export async function postAndLook(path: string, { body, isThere, status }: Change): Promise<boolean> {
  const outcome = await send('POST', path, body, { quiet: true })
  if (outcome.kind === 'answer' && (!status || outcome.status === status)) return true
  if (outcome.kind === 'refused') root.errorObj = outcome.body
  if (outcome.kind === 'refused' || outcome.kind === 'stale') return false
  if (await isThere()) return true
  if (outcome.kind === 'lost') root.errorObj = { message: 'noConnection', inPassing: true }
  return false
}
