import { reactive } from 'vue'
import { langDoc } from '@/session/LangService'

/** What the first-time tips say, and where their bubbles stand beside the element that holds them. */
export const tips = {
  edit: { text: () => `${langDoc.service.great}\n${langDoc.service.clickEdit}`, place: 'above right' },
  streamConfigPanel: { text: () => langDoc.service.tryChangingInterest, place: 'below right' },
  searchTime: { text: () => langDoc.service.tryDateChanging, place: 'below left' },
  streamConfig: { text: () => langDoc.service.changeInterest, place: 'above right' },
  streamDisplay: { text: () => langDoc.service.turnStreamOnOff, place: 'above left' },
  changeSocial: { text: () => langDoc.service.changeSocialNetworkDefault, place: 'above left' },
  composeButton: { text: () => langDoc.tips.compose, place: 'above left' },
  adjustInterest: { text: () => langDoc.tips.adjustInterest, place: 'above right' },
}

/** A tip that was tapped away stays away until the application starts again. */
export const dismissedTips = reactive(new Set<keyof typeof tips>())
