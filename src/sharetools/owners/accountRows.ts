/*
 * Turns one share into a row per account, each with its own share to edit and the targets that
 * suit the networks of that account.
 */
import type { CardItem } from '@/articles/types/CardItem'
import { fullName, getAccountOwners, getMainUserSettings } from '@/session/UserData'
import { workingCopy } from '@/session/workingCopy'
import type { AccountRow } from '../editing'
import { usualTargets } from '../media/rules/networkRules'

/** The accounts for which the user may share an article: their own, and those of owners who allow it. */
export function accountRows(share: CardItem): AccountRow[] {
  const { profile, socialNetworks = {} } = getMainUserSettings()
  // The comment starts empty in each row, whatever the given share says.
  const row = (name: string, networks: AccountRow['networks'], oid?: string): AccountRow => ({
    name,
    oid,
    networks,
    share: { ...workingCopy(share), comment: '', socialNetworks: usualTargets(share, networks) },
    selected: false,
    hasOwnComment: false,
  })
  const owners = Object.values(getAccountOwners()).filter(
    ({ permissions }) => permissions?.content && permissions.activated,
  )
  // The user's own row comes first and is the one without an `oid`, so owners start at index 1.
  return [
    row(`${profile?.firstName ?? ''} ${profile?.lastName ?? ''}`, socialNetworks),
    ...owners.map(owner => row(fullName(owner), owner.socialNetworks ?? {}, owner.oid)),
  ]
}
