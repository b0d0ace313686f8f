import { deployment } from '@/platform/deployment'
import { watchSession } from '@/session/messages/expiry'
import { registerPushandCheckVersion } from '@/session/phone/push'
import type { UserSettings } from '@/session/types/UserSettings'
import { ensureTimezoneInitialized } from '@/session/UserData'
import { offerBegun } from '@/sharetools/unsaved/unfinishedShare'
import { loadClientExtras } from './organisationData'
import { tellAndAsk } from './questions'

/** What a signed-in person needn't wait for: it starts once their first screen is there. */
export async function afterSignIn(record: UserSettings, cameForSomething: boolean) {
  watchSession()
  void ensureTimezoneInitialized()
  if (deployment.app) registerPushandCheckVersion()
  if (record.entTools) loadClientExtras()
  void offerBegun()
  await tellAndAsk(record, cameForSomething)
}
