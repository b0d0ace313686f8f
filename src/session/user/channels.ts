import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { root } from '../root'
import { mainAcc } from './acting'
import { user } from './state'

/** What sends a share by SMS; "" when nothing can. */
export type SmsChannel = 'tlv' | 'celltrustApp' | 'celltrustWeb' | 'celltrustMissing' | 'device' | 'mobileWeb' | ''

const tools = () => user.settings.entTools
const networks = () => user.settings.socialNetworks

export function allowSocialShare(): boolean {
  const { LinkedIn, Twitter, Facebook, IG } = networks() ?? {}
  const pages = [LinkedIn, Twitter, Facebook, IG].map(entry => entry?.companyShare)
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

export function allowCompose(): boolean {
  const { compose, composePermissions: by = { social: true, email: true, sms: true } } = tools() ?? {}
  return compose !== false && (by.social || by.email || by.sms)
}

/** Whether articles of streams of this type may go to the web-share page. */
export function checkForWebshare(type: string): boolean {
  if (!tools()?.stExNet) return !!tools()?.hasExtraNetworks
  return Object.values(user.settings.artStreams ?? {}).some(stream => stream.type === type && stream.webshare)
}
