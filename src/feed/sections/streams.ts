import * as Articles from '@/articles/content/Articles'
import type { Stream } from '@/session/types/Stream'
import { getStreamParams } from '@/ui/format/articles'
import { hexToRGB } from '@/ui/format/texts'

/** The stream as it came with the articles; before that, as in the user's settings. */
export const streamOf = (sid: string): Partial<Stream> =>
  Articles.getArticleOrder()?.find(stream => stream.sid === sid) ?? getStreamParams(sid) ?? {}

export const isInterestStream = ({ type }: Partial<Stream>) => type === 'PERS' || type === 'PROF'
export const isCurated = ({ isCurated, isFeed }: Partial<Stream>) => !!(isCurated || isFeed)

/** Whether its articles have clicks, likes and comments. */
export const showStats = (stream: Partial<Stream>) =>
  !!stream.isFeed || !!(stream.isCurated && stream.isApprovalRequired)

/** Whether the user can change its interests, or subscribe to its automatic posts. */
export const showSectionButton = ({ isAP, type = '' }: Partial<Stream>) => /PROF|PERS/.test(type) || !!isAP

/** Whether the user can choose how many days back its page goes. */
export const hasSinceDate = (stream: Partial<Stream>) =>
  !stream.isAP &&
  (/PROF|PERS|CORP/.test(stream.type ?? '') || (!!stream.isCurated && stream.isApprovalRequired === false))

const plain = ['#FFFFFF', '#EEEEEE']

/** The background of its section, unless it is white or grey. */
export const streamBgColor = ({ bgColor }: Partial<Stream>) =>
  bgColor && !plain.includes(bgColor.toUpperCase()) ? hexToRGB(bgColor, 0.2) : undefined
