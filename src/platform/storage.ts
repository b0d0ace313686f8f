import { deployment } from './deployment'

/** Storage that never throws: a browser may refuse it in a frame or when it is full. */
export interface SafeStorage {
  get(key: string): string | null
  set(key: string, value: string): void
  remove(key: string): void
  keys(): string[]
  /** Reads the value and removes it. */
  take(key: string): string | null
  /**
   * The stored JSON, or nothing when there is none or it doesn't parse. It may come from any earlier version: what is
   * missing there, or was of another kind, is as in `usual`.
   */
  read<T>(key: string, usual?: NoInfer<T>): T | undefined
  write(key: string, value: unknown): void
}

function attempt<T>(action: () => T, otherwise: T): T {
  try {
    return action()
  } catch {
    return otherwise
  }
}

const kindOf = (value: unknown) => (Array.isArray(value) ? 'list' : typeof value)

function complete(stored: unknown, usual: unknown): unknown {
  if (usual == null) return stored
  if (stored === null || kindOf(stored) !== kindOf(usual)) return usual
  if (kindOf(usual) !== 'object') return stored
  const parts = stored as Record<string, unknown>
  const completed = Object.entries(usual).map(([name, value]) => [name, complete(parts[name], value)])
  return { ...parts, ...Object.fromEntries(completed) }
}

function safe(open: () => Storage): SafeStorage {
  const storage: SafeStorage = {
    get: key => attempt(() => open().getItem(key), null),
    set: (key, value) => attempt(() => open().setItem(key, value), undefined),
    keys: () => attempt(() => Object.keys(open()), []),
    remove: key => attempt(() => open().removeItem(key), undefined),
    take(key) {
      const value = storage.get(key)
      storage.remove(key)
      return value
    },
    read<T>(key: string, usual?: T) {
      const stored = attempt((): unknown => JSON.parse(storage.get(key) ?? 'null'), null)
      return stored === null ? undefined : (complete(stored, usual) as T)
    },
    write: (key, value) => storage.set(key, JSON.stringify(value)),
  }
  return storage
}

export const local = safe(() => window.localStorage)
export const session = safe(() => window.sessionStorage)

/** What this tab keeps over a reload. The phone app has only one, and the phone may end it at any time. */
export const ofTab = deployment.app ? local : session

/** False when the browser blocks storage, as some do for a page inside another site. */
export const localStorAvailJS = attempt(() => {
  window.localStorage.getItem('')
  return true
}, false)
