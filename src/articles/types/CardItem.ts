import type { Share } from './Share'

/** What a card shows: an article, a share of it, or a notice. */
export interface CardItem extends Share {
  /** Shown as a notice with `title`, `body` and one button. */
  notification?: boolean
  /** A notice about an article. */
  campaignNotification?: boolean
  /** Written by the system about a share; without `sysGenNotificationAction` it shows how the share is doing. */
  sysGenNotification?: boolean
  sysGenNotificationAction?: boolean
  modalNotification?: boolean
  bannerNotification?: boolean
  title?: string
  body?: string
  buttonLabel?: string
  buttonUrl?: string
  /** Suggests interest terms instead of an article. */
  termImprovement?: boolean

  /** The picture, scaled in the browser. */
  frontEndImagePreview?: string
  /** Its related content has been shown already. */
  MLTLink?: string
  /** Its video plays in place of the picture. */
  showVideo?: boolean
  /** Its comment covers the picture of the modern card. */
  commentBox?: boolean
  /** Hints for new users. */
  showOnboardingTooltip?: boolean
  readOnlyTooltip?: boolean
}
