/*
 * Gives the cards of articles their operations without loading the code behind them up front. Most
 * entries are built by `later`, which imports a module on demand and then calls the named export
 * with the caller's arguments. `fetchShareTools` imports the sharing code ahead, so that a later
 * click finds it loaded.
 */
import type { Openers } from '@/articles/openers'
import { allTexts } from '@/session/LangService'
import { whileLoading } from '@/session/loader'

/** An operation whose code, and the texts of all screens, are loaded when it is first called. */
const later =
  <Module extends Record<Name, (...given: never[]) => unknown>, Name extends string>(
    load: () => Promise<Module>,
    name: Name,
  ) =>
  async (...given: Parameters<Module[Name]>) => {
    // Both loads run side by side, and the operation starts only when both have succeeded; if one
    // fails, the caller's promise rejects.
    const [module] = await whileLoading(() => Promise.all([load(), allTexts()]))
    return module[name](...given)
  }

/**
 * These stay functions, since a bare `import()` here would load the code at once.
 */
const tools = () => import('@/sharetools/openShareTools')
const shares = () => import('@/sharetools/shareActions')
const device = () => import('@/sharetools/device/deviceShare')
const texts = () => import('@/sharetools/device/SMSShare')

/** What cards of articles open. */
export const openers: Openers = {
  fetchShareTools: () => Promise.all([tools(), import('@/sharetools/tools/ShareTools.vue'), device(), texts()]),
  openShareTools: later(tools, 'openShareTools'),
  networkSuggestedAlert: later(shares, 'networkSuggestedAlert'),
  scheduleRecommended: later(shares, 'scheduleRecommended'),
  deleteShare: later(shares, 'deleteShare'),
  duplicateShare: later(shares, 'duplicateShare'),
  removeWebShares: later(shares, 'removeWebShares'),
  deviceShare: later(device, 'deviceShare'),
  SMSShare: later(texts, 'SMSShare'),
  getMoreLikeThis: later(() => import('@/interests/related/getMoreLikeThis'), 'getMoreLikeThis'),
  // Without `later`, this neither waits for the texts nor runs inside `whileLoading`; the same
  // holds for `clickNotification`.
  nameOfContact: async id => (await import('@/prospects/contacts/EngageService')).nameOfContact(id),
  getPdfPerformance: later(() => import('@/shares/documents/pdfPerformance'), 'getPdfPerformance'),
  clickNotification: async article => (await import('@/notifications/NotificationService')).clickNotification(article),
  streamConfig: later(() => import('@/interests/streams/streamConfig'), 'streamConfig'),
}
