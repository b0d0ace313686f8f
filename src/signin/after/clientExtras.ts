import { getSocialStatsNotifications, updateViewedSocialStatsNotifications } from '@/notifications/socialStats'
import { getComplianceVendor, getConnectedAccounts } from '@/session/AppSettings'
import { get, post } from '@/session/http'
import { root } from '@/session/root'
import { isEnterpriseCompliance, user } from '@/session/UserData'

/** What a member of an organisation has beside the feed. Nothing waits for it, and what fails is simply not there. */
export function loadClientExtras() {
  void showReactions()
  if (user.eCommunicationAllowed) {
    void get('/e-communication/profile/sync', {}, { quiet: true })
    void post('/e-communication/lists/sync', undefined, { quiet: true })
  }
  if (user.smsAllowed) void findContactSources()
  if (isEnterpriseCompliance()) void getComplianceVendor()
}

async function findContactSources() {
  const accounts = await getConnectedAccounts()
  user.hasSFConnected = !!accounts?.some(({ sourceType }) => sourceType === 'SALESFORCE')
}

const SHOWN = 10_000
const SEEN_AFTER = 5_000

/** New likes and comments: their counts at the bell for a moment, the dot until the notifications are opened. */
async function showReactions() {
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
