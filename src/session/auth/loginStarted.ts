import { local } from '@/platform/storage'

const key = 'loginBegun'
const MAX_AGE = 15 * 60_000

export const noteLoginStart = () => local.set(key, String(Date.now()))

/** Whether a login was started on this phone within the last minutes. Each start counts once. */
export const wasLoginStarted = () => Date.now() - Number(local.take(key)) < MAX_AGE
