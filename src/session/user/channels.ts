/*
 * Decides from the loaded record, the kind of client and the device which ways of sharing the user
 * has. The `allow…Share` functions read rights alone, while `showEmail` and `getSMSApp` also
 * refuse anyone who acts for an owner. `openChannels` joins the two sides, and `allowCompose`
 * builds on its answer.
 */
import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { root } from '../root'
import type { SharingChannels } from '../types/Stream'
import { mainAcc } from './acting'
import { user } from './state'

/** What sends a share by SMS; "" when nothing can. */
export type SmsChannel = 'tlv' | 'celltrustApp' | 'celltrustWeb' | 'celltrustMissing' | 'device' | 'mobileWeb' | ''

const tools = () => user.settings.entTools
const networks = () => user.settings.socialNetworks

export function allowSocialShare(): boolean {
  const { LinkedIn, Twitter, Facebook, IG } = networks() ?? {}
  const pages = [LinkedIn, Twitter, Facebook, IG].map(entry => entry?.companyShare)
  // A profile counts only for LinkedIn and Twitter: Facebook with nothing but `share: true` gives
  // false here.
  return user.publishAllowed && [LinkedIn?.share, Twitter?.share, ...pages].some(Boolean)
}

export const allowEmailShare = () => !!(tools()?.allowAppEmail || tools()?.allowEmail)
export const allowSMSShare = () => !!tools()?.allowAppSMS
export const allowSharing = () =>
  allowSocialShare() || allowEmailShare() || allowSMSShare() || !!networks()?.extraNetworks

export function showEmail(): boolean {
  if (!mainAcc()) return false
  if (!root.enterprise) return true
  return tools()?.allowEmail === true && (!deployment.app || tools()?.allowAppEmail === true)
}

export function getSMSApp(): SmsChannel {
  if (!mainAcc()) return ''
  const client = root.enterprise ? tools() : undefined
  if (client) {
    // This provider decides alone, so there is no fallback to the device. 'celltrustMissing' isn't
    // empty, which is why `openChannels` still counts SMS as available.
    if (client.smsProvider === 'celltrust') {
      if (deployment.app) return root.cellTrustAppInstalled ? 'celltrustApp' : 'celltrustMissing'
      return client.celltrustProtocols?.web ? 'celltrustWeb' : ''
    }
    if (client.smsProvider && client.smsEnabled) return 'tlv'
    if (!client.allowAppSMS) return ''
  }
  if (device.smsComposer) return 'device'
  return !deployment.app && deployment.mobile ? 'mobileWeb' : ''
}

export type Channel = keyof SharingChannels

/** Of the allowed ways to share an article, or a post that the user wrote, those that the user has. */
export function openChannels(allowed: Partial<SharingChannels>, isPost = false): Channel[] {
  // A post doesn't need the rights to share by email or SMS, but it still needs `showEmail` and a
  // channel from `getSMSApp`.
  const has = {
    social: allowSocialShare() || (user.publishAllowed && !!networks()?.extraNetworks),
    email: showEmail() && (isPost || allowEmailShare()),
    sms: !!getSMSApp() && (isPost || allowSMSShare()),
  }
  return (['social', 'email', 'sms'] as const).filter(channel => allowed[channel] && has[channel])
}

export function allowCompose(): boolean {
  // The default applies only where `composePermissions` is undefined. A missing `compose` doesn't
  // forbid writing, only false does.
  const { compose, composePermissions = { social: true, email: true, sms: true } } = tools() ?? {}
  return compose !== false && openChannels(composePermissions, true).length > 0
}

/** Whether articles of streams of this type may go to the web-share page. */
export function checkForWebshare(type: string): boolean {
  // Without `stExNet` the type plays no part.
  if (!tools()?.stExNet) return !!tools()?.hasExtraNetworks
  return Object.values(user.settings.artStreams ?? {}).some(stream => stream.type === type && stream.webshare)
}
