/*
 * Starts the background work of a signed-in session, then shows a message or asks questions. Only
 * that last step is awaited, so slow organisation data or the bar for an unfinished share doesn't
 * hold it up.
 */
import { fetchPatiently } from '@/platform/connection/connection'
import { deployment } from '@/platform/deployment'
import { watchSession } from '@/session/messages/expiry'
import { registerPushandCheckVersion } from '@/session/phone/push'
import type { UserSettings } from '@/session/types/UserSettings'
import { unsavedPlace } from '@/session/unsaved'
import { ensureTimezoneInitialized } from '@/session/user/timezone'
import { UNFINISHED_SHARE } from '@/sharetools/unsaved/latestUnfinished'
import { loadOrganisationData } from './organisationData'
import { showMessageOrQuestions } from './questions'

/** Runs after the first screen is shown, so that the user doesn't wait for it. */
export async function afterSignIn(record: UserSettings, asksAll: boolean) {
  watchSession()
  void ensureTimezoneInitialized()
  if (deployment.app) registerPushandCheckVersion()
  if (record.entTools) loadOrganisationData()
  if (unsavedPlace(UNFINISHED_SHARE).read()) void offerUnfinishedShare()
  await showMessageOrQuestions(record, asksAll)
}

/**
 * Called only if something unfinished is stored, so other users don't load the bar's code.
 */
async function offerUnfinishedShare() {
  const bar = await fetchPatiently(() => import('@/sharetools/unsaved/unfinishedShare'))
  await bar.offerUnfinishedShare()
}
