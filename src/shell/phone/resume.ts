import { watch } from 'vue'
import { markExpired, isValidArticleStreams } from '@/articles/content/Articles'
import { showAlert, showAlertNoClose } from '@/session/alerts'
import { doServerMsg } from '@/session/messages/serverMessages'
import { currentRoute, go, goInstead, routeParams } from '@/session/navigation'
import { checkServerVer } from '@/session/phone/update'
import { closeAllErrorModals } from '@/session/popups'
import { root } from '@/session/root'
import { logUser } from '@/session/usageLog'
import { checkForFTimeMsg, getUUID, reloadSettings, updateSettings, user } from '@/session/UserData'
import { getShares } from '@/shares/lists'
import { openPendingIntent } from './arrivingIntents'

const LONG_ABSENCE = 5 * 60_000

let pausedTS: number | undefined

export function pause() {
  pausedTS = Date.now()
}

/** Something has been typed on the present screen, which drawing it anew might throw away. */
let typed = false

export function noteTyping() {
  window.addEventListener('input', () => (typed = true))
  watch(
    () => root.nav,
    () => (typed = false),
  )
}

/**
 * The app is in the foreground again, or has its connection back: a long absence has made everything old. It is brought
 * up to date behind the screen, which stays as it was left.
 */
export async function reloadFromAppResume() {
  const away = pausedTS === undefined ? 0 : Date.now() - pausedTS
  // Without a connection the absence lasts until that is back.
  if (away <= LONG_ABSENCE || !navigator.onLine) return openPendingIntent()

  closeAllErrorModals()
  logUser('appResume')
  const state = (await checkCode()) ?? (await checkRecord())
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
  // It would throw away what was typed, and comes with the next start as well.
  if (!update || typed) return undefined
  await showAlert(msg!)
  return 'old'
}

/** Brings the record and the feed up to date; "old" when the session has ended, "unknown" without an answer. */
async function checkRecord(): Promise<'current' | 'old' | 'unknown'> {
  if (currentRoute() === 'intro') return 'current'
  const record = await reloadSettings()
  if (!record) return record === false ? 'old' : 'unknown'

  if (!isValidArticleStreams()) void refreshFeed()
  void getShares()
  const { serverMsg } = record
  if (serverMsg && !checkForFTimeMsg()) {
    void doServerMsg(serverMsg)
    void updateSettings('clearServerMsg', record => delete record.serverMsg)
  }
  return 'current'
}

async function refreshFeed() {
  markExpired()
  if (currentRoute() === 'main.articles' && !typed) await go('main.articles', routeParams(), true)
}
