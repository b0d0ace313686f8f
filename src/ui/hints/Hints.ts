import { root } from '@/session/root'
import { updateSettings } from '@/session/UserData'

/** The hints of a screen: whether their dots show, and which one is open. */
export interface Hints {
  hotspotsShow: boolean
  hotspotsOpen: boolean[]
  /** Remembers that the person wants no more of them. */
  hideHotspots?(): unknown
}

/** Switches the onboarding hints off for good. */
export async function hideAllHints() {
  root.hotspotsShow = false
  const kept = await updateSettings('onBoardingTooltips', record => (record.allowOnBoardingTooltips = false))
  root.hotspotsShow = !kept
}
