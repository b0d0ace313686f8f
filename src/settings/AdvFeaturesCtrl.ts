/*
 * Supplies the switches, menus and visibility flags of the advanced settings. Most switches are
 * saved choices, given one function that reads the record and one that writes it. Two of them add
 * a step: leaving the Leaders is confirmed before the save, and the welcome and the onboarding
 * hints wait until the save is through. What a user gets to see depends on the organisation's
 * tools in the settings.
 */
import { computed } from 'vue'
import { pendoTrack } from '@/platform/analytics'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { currentLang, langDoc, setLang } from '@/session/LangService'
import type { LateNews } from '@/session/lateNews'
import { root } from '@/session/root'
import { updateSettings, user, useSavedChoice } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { choicesOf } from '@/ui/menus/MenuItem'
import { showToast } from '@/ui/messages/toasts'

/**
 * Looked up anew on each call, so a computed value that uses it follows the current settings. The
 * tools can be missing, hence the ?. at each use.
 */
const tools = () => user.settings.entTools

async function maySetLeaderOptIn(optsIn: boolean): Promise<boolean> {
  // Opting in needs no question. Opting out goes on only if the popup is confirmed, and a declined
  // one counts as false.
  if (optsIn) return true
  const { leaderOptOutModalTitle, leaderOptOutModalText, leaderOptOutModalCancel, leaderOptOutModalConfirm } =
    langDoc.advFeatures
  const buttons = noOrYes(leaderOptOutModalCancel, leaderOptOutModalConfirm)
  return !!(await confirmAlert(leaderOptOutModalTitle, leaderOptOutModalText, buttons))
}

function welcomeToLeaders(optsIn: boolean, news: LateNews) {
  const { leaderOptInModalText, leaderOptInModalConfirm, leaderOptInModalTitle } = langDoc.advFeatures
  // The alert is handed to news instead of being shown directly, because the user may have chosen
  // again in the meantime. An opt-in that is undone at once must not end in a welcome.
  if (optsIn) news(() => showAlert(leaderOptInModalText, leaderOptInModalConfirm, leaderOptInModalTitle))
}

export function AdvFeaturesCtrl() {
  // A record without disObj reads as the modern card, but writing needs disObj to exist.
  const origCard = useSavedChoice(
    'cardToggle',
    ({ disObj }) => !!disObj?.origCard,
    ({ disObj }, on) => (disObj!.origCard = on),
  )
  const cardChoices = () => {
    const { modern, original } = langDoc.advFeatures
    const styles = [
      { value: false, text: modern },
      { value: true, text: original },
    ]
    return choicesOf(styles, origCard.value, isOriginal => (origCard.value = isOriginal))
  }
  const languageChoices = () => {
    const { english, french } = langDoc.searchCtrl
    const languages = [
      { value: 'en', text: english },
      { value: 'fr', text: french },
    ]
    // Language doesn't use a saved choice: the mark comes from the language in use, and picking
    // one calls setLang.
    return choicesOf(languages, currentLang(), setLang)
  }

  // Being excluded from reports hides the switch even where leaderboards are on.
  const showLeaderOptin = computed(() => !!tools()?.leaderboards && !tools()?.excludeFromReports)
  // A record that has no value yet counts as opted in. The ?? matters here: with || a stored false
  // would read as true.
  const isLeaderOptIn = useSavedChoice(
    'isLeaderOptIn',
    record => record.isLeaderOptIn ?? true,
    (record, on) => (record.isLeaderOptIn = on),
    { sure: maySetLeaderOptIn, saved: welcomeToLeaders },
  )

  const canCollectSocialInteractionData = useSavedChoice(
    'canCollectSocialInteractionData',
    record => !!record.canCollectSocialInteractionData,
    (record, on) => (record.canCollectSocialInteractionData = on),
  )
  const hideInternalLeads = useSavedChoice(
    'hideInternalLeads',
    record => !!record.hideInternalLeads,
    (record, on) => (record.hideInternalLeads = on),
  )
  const toolTipMessage = computed(() =>
    fillText(langDoc.advFeatures.socialInteractionsHideInternalToolTip, { '[AppTitle]': root.appTitle }),
  )

  async function restoredDismissedLeads() {
    pendoTrack('Restore Dismissed Leads Button -- AQ | Settings | Advanced')
    // Restoring means emptying the list of dismissed leads. The toast appears only if the save
    // worked.
    if (await updateSettings('restoreDismissedLeads', record => (record.dismissedLeads = [])))
      showToast(langDoc.advFeatures.socialInteractionsLeadsRestored)
  }

  // The saved step runs for both directions, so switching off hides the hints just as switching on
  // shows them.
  const allowOnBoardingTooltips = useSavedChoice(
    'onBoardingTooltips',
    record => !!record.allowOnBoardingTooltips,
    (record, on) => (record.allowOnBoardingTooltips = on),
    { saved: shown => (root.hotspotsShow = shown) },
  )

  return {
    cardChoices,
    languageChoices,
    showLeaderOptin,
    isLeaderOptIn,
    showSocialInteractionDataCapture: computed(() => !!tools()?.allowSocialInteractionCapture),
    canCollectSocialInteractionData,
    hideInternalLeads,
    toolTipMessage,
    socialInteractionLeadsEnabled: computed(() => !!tools()?.enableSocialInteractionLeads),
    restoredDismissedLeads,
    allowOnBoardingTooltips,
  }
}
