import { get, post } from '@/session/http'
import { root } from '@/session/root'

/** How people have reacted to one's posts since one last looked, and the notifications that told so. */
interface SocialStats {
  totalLikes: number
  totalComments: number
  notifications?: { nid: string }[]
}

const getSocialStatsNotifications = () =>
  get<SocialStats>('/notification/getSocialStatsNotifications', {}, { quiet: true })

const updateViewedSocialStatsNotifications = (nids: string[]) =>
  post('/notification/updateViewedSocialStatsNotification', { nids }, { quiet: true })

const SHOWN = 10_000
const SEEN_AFTER = 5_000

/** New likes and comments: their counts at the bell for a moment, the dot until the notifications are opened. */
export async function showReactions() {
  setTimeout(() => (root.sysGenSocialNotificationStats = null), SHOWN)
  const stats = await getSocialStatsNotifications()
  if (!stats) return
  const { totalComments, totalLikes, notifications = [] } = stats
  if (totalComments + totalLikes > 0) {
    root.sysGenNotification = true
    root.sysGenSocialNotificationStats = { totalComments, totalLikes }
  }
  const seen = notifications.map(({ nid }) => nid)
  if (seen.length) setTimeout(() => void updateViewedSocialStatsNotifications(seen), SEEN_AFTER)
}
