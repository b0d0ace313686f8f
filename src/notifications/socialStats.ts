import { get, post } from '@/session/http'

/** How people have reacted to one's posts since one last looked, and the notifications that told so. */
export interface SocialStats {
  totalLikes: number
  totalComments: number
  notifications?: { nid: string }[]
}

export const getSocialStatsNotifications = () =>
  get<SocialStats>('/notification/getSocialStatsNotifications', {}, { quiet: true })

export const updateViewedSocialStatsNotifications = (nids: string[]) =>
  post('/notification/updateViewedSocialStatsNotification', { nids }, { quiet: true })
