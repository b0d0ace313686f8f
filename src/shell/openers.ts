import type { Openers } from '@/articles/openers'
import { allTexts } from '@/session/LangService'

/** Loads an operation's code, and the texts of all screens, when it is first called. */
const later =
  <Module, Given extends unknown[]>(
    load: () => Promise<Module>,
    pick: (module: Module) => (...given: Given) => unknown,
  ) =>
  async (...given: Given) => {
    const [module] = await Promise.all([load(), allTexts()])
    return pick(module)(...given)
  }

const tools = () => import('@/sharetools/openShareTools')
const shares = () => import('@/sharetools/shareActions')

/** What cards of articles open. */
export const openers: Openers = {
  fetchShareTools: () => Promise.all([tools(), import('@/sharetools/tools/ShareTools.vue')]),
  openShareTools: later(tools, module => module.openShareTools),
  networkSuggestedAlert: later(shares, module => module.networkSuggestedAlert),
  scheduleRecommended: later(shares, module => module.scheduleRecommended),
  deleteShare: later(shares, module => module.deleteShare),
  duplicateShare: later(shares, module => module.duplicateShare),
  removeWebShares: later(shares, module => module.removeWebShares),
  deviceShare: later(
    () => import('@/sharetools/device/deviceShare'),
    module => module.deviceShare,
  ),
  SMSShare: later(
    () => import('@/sharetools/device/SMSShare'),
    module => module.SMSShare,
  ),
  getMoreLikeThis: later(
    () => import('@/interests/related/getMoreLikeThis'),
    module => module.getMoreLikeThis,
  ),
  nameOfContact: async id => (await import('@/prospects/contacts/EngageService')).nameOfContact(id),
  getPdfPerformance: later(
    () => import('@/shares/documents/pdfPerformance'),
    module => module.getPdfPerformance,
  ),
  clickNotification: async article => (await import('@/notifications/NotificationService')).clickNotification(article),
  streamConfig: later(
    () => import('@/interests/streams/streamConfig'),
    module => module.streamConfig,
  ),
}
