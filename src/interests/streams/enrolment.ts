import { getStreamParams } from '@/ui/format/articles'

/** Its articles are shared for the person by themselves. */
export function isAutoPostEnrolled(sid: string): boolean {
  const { enrollAP, isAP, isSequential, subscriptionPeriods = [] } = getStreamParams(sid) ?? {}
  return !!isAP && !!enrollAP && (!!isSequential || subscriptionPeriods.some(period => period.isSubscribed))
}
