import { getCurrentInstance, onActivated, onDeactivated, onScopeDispose } from 'vue'
import { isConnected, whenConnected } from './connection/connection'

const LONG = 60_000

let leftAt: number | undefined
type Act = (away: number) => unknown
const acts = new Set<Act>()

export const noteLeaving = () => void (leftAt ??= Date.now())

export async function noteReturn() {
  if (document.hidden || leftAt === undefined) return
  const away = Date.now() - leftAt
  leftAt = undefined
  if (away <= LONG) return
  // A device that wakes up needs a moment to find its network.
  if (!(await isConnected())) await whenConnected()
  for (const act of [...acts]) act(away)
}

window.addEventListener('blur', noteLeaving)
window.addEventListener('focus', noteReturn)
document.addEventListener('visibilitychange', () => (document.hidden ? noteLeaving() : noteReturn()))

/**
 * For what may have changed elsewhere: `act` runs when the user comes back to the page after more than a minute, and hears
 * how long they were `away`, in ms. On a screen that is hidden and kept for "back", it runs when that is shown again.
 */
export function onReturn(act: Act) {
  let isHidden = false
  let missed = 0
  const run = (away: number) => (isHidden ? (missed = away) : act(away))
  acts.add(run)
  onScopeDispose(() => acts.delete(run), true)
  if (!getCurrentInstance()) return

  onDeactivated(() => (isHidden = true))
  onActivated(() => {
    isHidden = false
    if (missed) act(missed)
    missed = 0
  })
}
