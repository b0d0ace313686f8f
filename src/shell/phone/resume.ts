import { watch } from 'vue'
import { isValidArticleStreams } from '@/articles/content/Articles'
import { noteLeaving, noteReturn } from '@/platform/onReturn'
import { showAlert, showAlertNoClose } from '@/session/alerts'
import { doServerMsg } from '@/session/messages/serverMessages'
import { currentRoute, goInstead } from '@/session/navigation'
import { checkServerVer } from '@/session/phone/update'
import { closeAllErrorModals } from '@/session/popups'
import { root } from '@/session/root'
import { logUser } from '@/session/usageLog'
import { checkForFTimeMsg, getUUID, reloadSettings, updateSettings, user } from '@/session/UserData'
import { getShares } from '@/shares/lists'
import { refreshFeed } from '../refreshFeed'
import { openPendingIntent } from './arrivingIntents'

const LONG_ABSENCE = 5 * 60_000

let pausedTS: number | undefined

export function pause() {
  pausedTS = Date.now()
  noteLeaving()
}

/** The user has typed on the present screen, which a reload might lose. */
let typed = false

export function noteTyping() {
  window.addEventListener('input', () => (typed = true))
  watch(
    () => root.nav,
    () => (typed = false),
  )
}

/**
 * For when the app is in the foreground again, or has its connection back. After a long absence, it loads the record and
 * the feed again, while the screen stays as it was.
 */
export async function reloadFromAppResume() {
  noteReturn()
  const away = pausedTS === undefined ? 0 : Date.now() - pausedTS
  // Offline, the absence lasts until the connection is back.
  if (away <= LONG_ABSENCE || !navigator.onLine) return openPendingIntent()

  closeAllErrorModals()
  logUser('appResume')
  const state = (await checkCode()) ?? (await checkRecord())
  // A short loss of connection later doesn't count this absence again.
  if (state !== 'unknown') pausedTS = undefined
  if (state === 'old') await goInstead('signin', {}, true)
  else if (state !== 'unusable') await openPendingIntent()
}

/** Nothing when the code is up to date. */
async function checkCode(): Promise<'old' | 'unusable' | undefined> {
  const { update, msg, error } = await checkServerVer(true)
  if (error) {
    const who = getUUID() || user.settings.profile?.email
    logUser(`reloadFromAppResume checkServerVersion. uuid or email:${who} error: `, error)
    showAlertNoClose(error)
    return 'unusable'
  }
  // An update would lose what the user has typed. The next start installs it as well.
  if (!update || typed) return undefined
  await showAlert(msg!)
  return 'old'
}

/** Loads the record and the feed again. "old": the session has ended; "unknown": no answer. */
async function checkRecord(): Promise<'current' | 'old' | 'unknown'> {
  if (currentRoute() === 'intro') return 'current'
  let hasEnded = false
  const record = await reloadSettings(() => (hasEnded = true))
  if (!record) return hasEnded ? 'old' : 'unknown'

  if (!isValidArticleStreams()) void refreshFeed()
  void getShares()
  const { serverMsg } = record
  if (serverMsg && !checkForFTimeMsg()) {
    void doServerMsg(serverMsg)
    void updateSettings('clearServerMsg', record => delete record.serverMsg)
  }
  return 'current'
}
