import { deployment } from './deployment'

export type Query = Record<string, string | number | boolean | null | undefined>

/** Leaves out what has no value. */
export function withQuery(path: string, query: Query): URL {
  const address = new URL(path, window.location.origin)
  for (const [key, value] of Object.entries(query)) if (value != null) address.searchParams.set(key, String(value))
  return address
}

/** What the web client sends with every request. */
export const webMarkers = () => ({
  ts: Date.now(),
  jsVer: deployment.global.jsVer,
  plugin: deployment.plugin ? 't' : null,
})

/** What a request for the settings record sends. */
export const settingsQuery = () => ({
  a: 'b',
  fabn: deployment.forceAppBrandName ? deployment.appName : null,
  ver: deployment.app ? null : 'web',
})
