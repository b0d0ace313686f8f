import { deployment } from '@/platform/deployment'
import { watchSession } from '@/session/messages/expiry'
import { registerPushandCheckVersion } from '@/session/phone/push'
import type { UserSettings } from '@/session/types/UserSettings'
import { ensureTimezoneInitialized } from '@/session/user/timezone'
import { offerUnfinishedShare } from '@/sharetools/unsaved/unfinishedShare'
import { loadOrganisationData } from './organisationData'
import { showMessageOrQuestions } from './questions'

/** Runs after the first screen is shown, so that the user doesn't wait for it. */
export async function afterSignIn(record: UserSettings, asksAll: boolean) {
  watchSession()
  void ensureTimezoneInitialized()
  if (deployment.app) registerPushandCheckVersion()
  if (record.entTools) loadOrganisationData()
  void offerUnfinishedShare()
  await showMessageOrQuestions(record, asksAll)
}
