import { isValidArticleStreams } from '@/feed/content/Articles'
import { logUser } from '@/session/AppSettings'
import { currentRoute, goInstead } from '@/session/navigation'
import { root } from '@/session/root'
import { doServerMsg } from '@/session/serverMessages'
import { checkServerVer } from '@/session/update'
import { checkForFTimeMsg, getUUID, reloadSettings, updateSettings, user } from '@/session/UserData'
import { loadShareCounts } from '@/shares/counts'
import { hideLoader, showAlert, showAlertNoClose, showLoader } from '@/ui/Utils'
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
  if (away > LONG_ABSENCE && navigator.onLine && !(await refresh())) return
  await openPendingIntent()
}

/** Brings the application up to date; false when it starts again instead. */
async function refresh(): Promise<boolean> {
  showLoader()
  root.errorObj = null
  logUser('appResume')
  try {
    return (await codeIsCurrent()) && (await recordIsCurrent())
  } finally {
    hideLoader()
  }
}

async function codeIsCurrent(): Promise<boolean> {
  const { update, msg, error } = await checkServerVer(true)
  if (error) {
    const who = getUUID() || user.settings.profile?.email
    logUser(`reloadFromAppResume checkServerVersion. uuid or email:${who} error: `, error)
    showAlertNoClose(error)
    return false
  }
  if (!update) return true
  hideLoader()
  await showAlert(msg!)
  return startAgain()
}

async function recordIsCurrent(): Promise<boolean> {
  if (currentRoute() === 'intro') return answered()
  if (!isValidArticleStreams()) return startAgain()

  const record = await reloadSettings()
  if (record === false) return startAgain()
  if (!record) return true
  void loadShareCounts()
  const { serverMsg } = record
  if (serverMsg && !checkForFTimeMsg()) {
    void doServerMsg(serverMsg)
    delete record.serverMsg
    void updateSettings(record, 'clearServerMsg')
  }
  return answered()
}

/** The absence is dealt with: a short loss of connection later on doesn't count it again. */
function answered(): true {
  pausedTS = undefined
  return true
}

async function startAgain(): Promise<false> {
  answered()
  await goInstead('signin', {}, true)
  return false
}
