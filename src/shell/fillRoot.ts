import { watch } from 'vue'
import { getCookie } from '@/platform/address'
import { deployment } from '@/platform/deployment'
import { intents } from '@/platform/launch/intents'
import { local, localStorAvailJS, session } from '@/platform/storage'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { user } from '@/session/UserData'

/** Tells the user that the browser blocks storage for this frame: the session can't work then either. */
export function explainBlockedStorage() {
  if (localStorAvailJS) return
  const { toContUsing, plugin, navToSettings, clkCntntSettings, blkCkiesTrndOff } = langDoc.intro
  void showAlert([toContUsing, root.appTitle, plugin, navToSettings, clkCntntSettings, blkCkiesTrndOff].join(''))
}

const HOTSPOTS = 8

/** Fills `root`: with what the page was opened for, and with values of each record that is loaded. */
export function fillRoot() {
  Object.assign(root, intents)
  // Of this tab, or of another one that has signed out for both.
  root.logout = [local.take('logout'), session.take('logout')].some(Boolean)
  const columns = parseInt(getCookie('disCol'))
  root.artDisColClass = columns ? `newsPaper${columns}Col` : ''

  watch(
    () => user.settings,
    ({ disObj, allowOnBoardingTooltips }) => {
      root.contactEmail = disObj?.contactEmail || deployment.contactEmail
      root.hotspotsShow = !!allowOnBoardingTooltips
      root.hotspotsOpen = Array.from({ length: HOTSPOTS }, () => false)
    },
    { immediate: true, flush: 'sync' },
  )
}
