import { reactive } from 'vue'
import type { Hints } from '@/ui/hints/Hints'
import { hideHotspots, loadHotspots } from './ECommunicationData'

/** The hints of an e-mail screen, until the user hides them for good. */
export function useEmailHints(): Hints {
  const hints = reactive({ hotspotsShow: false, hotspotsOpen: [false, false, false, false, false], hideHotspots })
  void loadHotspots().then(show => (hints.hotspotsShow = show ?? true))
  return hints
}
