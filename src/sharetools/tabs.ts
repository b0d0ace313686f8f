import type { CardItem } from '@/articles/types/CardItem'
import { allowEmailShare, allowSMSShare, allowSocialShare, currentlyDelegating, getSMSApp } from '@/session/UserData'

export type Tab = 'social' | 'email' | 'sms'

/** The ways in which the user may share an article; the tools open with the first one. */
export function tabsFor({ sharingPermissions = {} }: CardItem, toSeveralOwners = false): Tab[] {
  const { email, sms, social } = sharingPermissions
  const tabs: Tab[] = []
  if (social && (allowSocialShare() || toSeveralOwners)) tabs.push('social')
  if (toSeveralOwners || currentlyDelegating()) return tabs
  if (email && allowEmailShare()) tabs.push('email')
  if (sms && allowSMSShare() && getSMSApp()) tabs.push('sms')
  return tabs
}
