import { deployment } from './deployment'

/** Storage that never throws: a browser may refuse it in a frame or when it is full. */
export interface SafeStorage {
  get(key: string): string | null
  set(key: string, value: string): void
  remove(key: string): void
  keys(): string[]
  /** Reads the value and removes it. */
  take(key: string): string | null
  /** The stored JSON, or nothing when there is none or it doesn't parse. */
  read<T>(key: string): T | undefined
  write(key: string, value: unknown): void
}

function attempt<T>(action: () => T, otherwise: T): T {
  try {
    return action()
  } catch {
    return otherwise
  }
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
    read: key => attempt(() => JSON.parse(storage.get(key) ?? 'null') ?? undefined, undefined),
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
