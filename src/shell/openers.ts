import type { Openers } from '@/articles/openers'

/** What cards of articles lead to. Its code comes when somebody goes there. */
export const openers: Openers = {
  openShareTools: undefined,
  networkSuggestedAlert: undefined,
  scheduleRecommended: undefined,
  deleteShare: undefined,
  duplicateShare: undefined,
  removeWebShares: undefined,
  deviceShare: undefined,
  SMSShare: undefined,
  getMoreLikeThis: undefined,
  getPdfPerformance: undefined,
  clickNotification: async article => (await import('@/notifications/NotificationService')).clickNotification(article),
  streamConfig: undefined,
}
