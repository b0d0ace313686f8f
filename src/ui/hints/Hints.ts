import { root } from '@/session/root'
import { updateSettings } from '@/session/UserData'

export interface Hints {
  hotspotsShow: boolean
  /** Which hint is open, by its index. */
  hotspotsOpen: boolean[]
  /** Saves that the user wants no more hints. By default `hideAllHints`. */
  hideHotspots?(): unknown
}

/** Switches the application's own hints off for good. */
export async function hideAllHints() {
  root.hotspotsShow = false
  if (!(await updateSettings('onBoardingTooltips', record => (record.allowOnBoardingTooltips = false))))
    root.hotspotsShow = true
}
