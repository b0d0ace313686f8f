import { root } from '../root'
import { currentlyDelegating, isAccOwner, isDelegate, isSuperAdvisor, mainAcc } from './acting'
import { user } from './state'

const tools = () => user.settings.entTools

// Which screens the user may open

/** Also for users who act for an owner now: this screen leads back to their own account. */
export const showDelegation = () => isDelegate() || isAccOwner() || currentlyDelegating()
export const showDelegationIcon = currentlyDelegating
export const showProspects = () => !!user.settings.prospect
/** People who reacted to the user's posts. */
export const showSocialLeads = () => !!(tools()?.enableSocialInteractionLeads && tools()?.allowSocialInteractionCapture)
export const showLeads = () => showSocialLeads() || !!tools()?.allowOffers
export const showEngage = () => !!user.settings.engage && mainAcc()
export const showYearInReview = () => !!tools()?.allowYearInReview
export const showFeedback = () => !root.enterprise || !!tools()?.allowFeedback
export const showLogout = () => !root.isFrame
export const isDev = () => !!user.settings.isDev

/** Delegates who may publish by themselves have no list of recommended shares. */
export const showRecommended = () =>
  user.isAdminDelegate || (!!tools()?.allowDel && !isSuperAdvisor() && (mainAcc() || isDelegate()))
