import { root } from '../root'
import { currentlyDelegating, isAccOwner, isDelegate, isSuperAdvisor, mainAcc } from './acting'
import { user } from './state'

const tools = () => user.settings.entTools

// The screens that a person is offered, in the menus, on the settings page and at their own addresses.

/** Whoever acts for somebody finds the way back there. */
export const showDelegation = () => isDelegate() || isAccOwner() || currentlyDelegating()
/** Acts for an account owner now. */
export const showDelegationIcon = currentlyDelegating
export const showProspects = () => !!user.settings.prospect
export const showLeads = () => !!(tools()?.enableSocialInteractionLeads || tools()?.allowOffers)
export const showEngage = () => !!user.settings.engage && mainAcc()
export const showYearInReview = () => !!tools()?.allowYearInReview
export const showFeedback = () => !root.enterprise || !!tools()?.allowFeedback
export const showLogout = () => !root.isFrame
export const isDev = () => !!user.settings.isDev

/** What delegates recommended is a list of its own, except where they may publish by themselves. */
export const showRecommended = () =>
  user.isAdminDelegate || (!!tools()?.allowDel && !isSuperAdvisor() && (mainAcc() || isDelegate()))
