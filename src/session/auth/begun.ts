import { local } from '@/platform/storage'

const key = 'loginBegun'
const FRESH = 15 * 60_000

/** Notes that a login was begun on this phone. */
export const noteLogin = () => local.set(key, String(Date.now()))

/** Whether the login that a link claims to finish was begun here, not long ago; each counts once. */
export const loginWasBegun = () => Date.now() - Number(local.take(key)) < FRESH
