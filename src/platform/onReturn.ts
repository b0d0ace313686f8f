import { onScopeDispose } from 'vue'

const LONG = 60_000

let leftAt: number | undefined
const acts = new Set<() => unknown>()

export const noteLeaving = () => void (leftAt ??= Date.now())

export function noteReturn() {
  if (document.hidden || leftAt === undefined) return
  const away = Date.now() - leftAt
  leftAt = undefined
  if (away > LONG) for (const act of [...acts]) act()
}

window.addEventListener('blur', noteLeaving)
window.addEventListener('focus', noteReturn)
document.addEventListener('visibilitychange', () => (document.hidden ? noteLeaving() : noteReturn()))

/** For what may have changed elsewhere: `act` runs when the user comes back to the page after more than a minute. */
export function onReturn(act: () => unknown) {
  acts.add(act)
  onScopeDispose(() => acts.delete(act))
}
