import { isValidArticleStreams } from '@/articles/content/Articles'
import { showAlert, showAlertNoClose } from '@/session/alerts'
import { hideLoader, showLoader } from '@/session/loader'
import { doServerMsg } from '@/session/messages/serverMessages'
import { currentRoute, goInstead } from '@/session/navigation'
import { checkServerVer } from '@/session/phone/update'
import { closeAllErrorModals } from '@/session/popups'
import { logUser } from '@/session/usageLog'
import { checkForFTimeMsg, getUUID, reloadSettings, updateSettings, user } from '@/session/UserData'
import { getShares } from '@/shares/lists'
import { openPendingIntent } from './arrivingIntents'

const LONG_ABSENCE = 5 * 60_000

let pausedTS: number | undefined

export function pause() {
  pausedTS = Date.now()
}

/** The app is in the foreground again, or has its connection back: a long absence has made everything old. */
export async function reloadFromAppResume() {
  const away = pausedTS === undefined ? 0 : Date.now() - pausedTS
  // Without a connection the absence lasts until that is back.
  if (away <= LONG_ABSENCE || !navigator.onLine) return openPendingIntent()

  showLoader()
  closeAllErrorModals()
  logUser('appResume')
  const state = (await checkCode()) ?? (await checkRecord())
  hideLoader()
  // The absence is dealt with: a short loss of connection later on doesn't count it again.
  if (state !== 'unknown') pausedTS = undefined
  if (state === 'old') await goInstead('signin', {}, true)
  else if (state !== 'unusable') await openPendingIntent()
}

/** Nothing when the code is as new as the server's. */
async function checkCode(): Promise<'old' | 'unusable' | undefined> {
  const { update, msg, error } = await checkServerVer(true)
  if (error) {
    const who = getUUID() || user.settings.profile?.email
    logUser(`reloadFromAppResume checkServerVersion. uuid or email:${who} error: `, error)
    showAlertNoClose(error)
    return 'unusable'
  }
  if (!update) return undefined
  hideLoader()
  await showAlert(msg!)
  return 'old'
}

/** Brings the record up to date; "old" when everything has to be loaded anew, "unknown" without an answer. */
async function checkRecord(): Promise<'current' | 'old' | 'unknown'> {
  if (currentRoute() === 'intro') return 'current'
  if (!isValidArticleStreams()) return 'old'
  const record = await reloadSettings()
  if (!record) return record === false ? 'old' : 'unknown'

  void getShares()
  const { serverMsg } = record
  if (serverMsg && !checkForFTimeMsg()) {
    void doServerMsg(serverMsg)
    void updateSettings('clearServerMsg', record => delete record.serverMsg)
  }
  return 'current'
}
