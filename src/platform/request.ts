import { deployment } from './deployment'

export type Query = Record<string, string | number | boolean | null | undefined>

/** The address of a request; what has no value isn't sent. */
export function withQuery(path: string, query: Query): URL {
  const address = new URL(path, window.location.origin)
  for (const [key, value] of Object.entries(query)) if (value != null) address.searchParams.set(key, String(value))
  return address
}

/** What the server wants to know of the web client with every request. */
export const webMarkers = () => ({
  ts: Date.now(),
  jsVer: deployment.global.jsVer,
  plugin: deployment.plugin ? 't' : null,
})

/** By this the server knows what the settings record is for. */
export const settingsQuery = () => ({
  a: 'b',
  fabn: deployment.forceAppBrandName ? deployment.appName : null,
  ver: deployment.app ? null : 'web',
})
