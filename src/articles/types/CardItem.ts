import type { Share } from './Share'

/** What a card draws: an article, a share of one, or a notice that stands among them. */
export interface CardItem extends Share {
  /** Shown as a notice: `title`, `body` and one button. */
  notification?: boolean
  /** A notice made from an article. */
  campaignNotification?: boolean
  /** Written by the system about a share; without an action of its own it shows how the share is doing. */
  sysGenNotification?: boolean
  sysGenNotificationAction?: boolean
  modalNotification?: boolean
  bannerNotification?: boolean
  title?: string
  body?: string
  buttonLabel?: string
  buttonUrl?: string
  /** Suggests interest terms in place of an article. */
  termImprovement?: boolean

  /** The picture, scaled by the client. */
  frontEndImagePreview?: string
  /** Its related content has been shown already. */
  MLTLink?: string
  /** Its video plays in place of the picture. */
  showVideo?: boolean
  /** Its comment covers the picture of the modern card. */
  commentBox?: boolean
  /** First steps: these cards carry hints. */
  showOnboardingTooltip?: boolean
  readOnlyTooltip?: boolean
}
