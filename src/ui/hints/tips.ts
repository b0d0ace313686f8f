import { reactive } from 'vue'
import { langDoc } from '@/session/LangService'

/** The texts of the first-time tips, and where their bubbles stand. */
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

/** Dismissed tips come back when the application starts again. */
export const dismissedTips = reactive(new Set<keyof typeof tips>())
