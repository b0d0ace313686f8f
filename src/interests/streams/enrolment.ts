import { getStreamParams } from '@/ui/format/articles'

/** Whether the stream's articles are shared automatically for the user. */
export function isAutoPostEnrolled(sid: string): boolean {
  const { enrollAP, isAP, isSequential, subscriptionPeriods = [] } = getStreamParams(sid) ?? {}
  return !!isAP && !!enrollAP && (!!isSequential || subscriptionPeriods.some(period => period.isSubscribed))
}
