import { onScopeDispose } from 'vue'
import { isConnected, whenConnected } from './connection/connection'

const LONG = 60_000

let leftAt: number | undefined
const acts = new Set<() => unknown>()

export const noteLeaving = () => void (leftAt ??= Date.now())

export async function noteReturn() {
  if (document.hidden || leftAt === undefined) return
  const away = Date.now() - leftAt
  leftAt = undefined
  if (away <= LONG) return
  // A device that wakes up needs a moment to find its network.
  if (!(await isConnected())) await whenConnected()
  for (const act of [...acts]) act()
}

window.addEventListener('blur', noteLeaving)
window.addEventListener('focus', noteReturn)
document.addEventListener('visibilitychange', () => (document.hidden ? noteLeaving() : noteReturn()))

/** For what may have changed elsewhere: `act` runs when the user comes back to the page after more than a minute. */
export function onReturn(act: () => unknown) {
  acts.add(act)
  onScopeDispose(() => acts.delete(act))
}
