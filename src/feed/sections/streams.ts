import * as Articles from '@/articles/content/Articles'
import type { Stream } from '@/session/types/Stream'
import { getStreamParams } from '@/ui/format/articles'
import { hexToRGB } from '@/ui/format/texts'

/** A stream as the articles came with it; until then, as the person's settings have it. */
export const streamOf = (sid: string): Partial<Stream> =>
  Articles.getArticleOrder()?.find(stream => stream.sid === sid) ?? getStreamParams(sid) ?? {}

export const isInterestStream = ({ type }: Partial<Stream>) => type === 'PERS' || type === 'PROF'
export const isCurated = ({ isCurated, isFeed }: Partial<Stream>) => !!(isCurated || isFeed)

/** Its articles come with figures about how people responded. */
export const showStats = (stream: Partial<Stream>) =>
  !!stream.isFeed || !!(stream.isCurated && stream.isApprovalRequired)

/** Offers to adjust it: its interests, or the subscription to its automatic posts. */
export const showSectionButton = ({ isAP, type = '' }: Partial<Stream>) => /PROF|PERS/.test(type) || !!isAP

/** Lets one choose how far back its own page goes. */
export const hasSinceDate = (stream: Partial<Stream>) =>
  !stream.isAP &&
  (/PROF|PERS|CORP/.test(stream.type ?? '') || (!!stream.isCurated && stream.isApprovalRequired === false))

const plain = ['#FFFFFF', '#EEEEEE']

/** The ground on which a stream's section stands, when it has one of its own. */
export const streamBgColor = ({ bgColor }: Partial<Stream>) =>
  bgColor && !plain.includes(bgColor.toUpperCase()) ? hexToRGB(bgColor, 0.2) : undefined
