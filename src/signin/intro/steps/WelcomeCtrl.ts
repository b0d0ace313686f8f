import { computed } from 'vue'
import { outsideAddress } from '@/platform/address'
import { currentLang, langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { isDelegate, reloadSettings, user } from '@/session/UserData'
import { markupText } from '@/texts/markupText'
import type { StepAction } from '../stepOrder'

/** Text and video of the organisation, or ours for users without one. */
export function WelcomeCtrl() {
  const content = computed(() => {
    const { entTools } = user.settings
    const { onboardingIntroBody: body, onboardingIntroVideoUrl: videoUrl } = langDoc.intro
    if (!entTools) return { body, videoUrl }
    return entTools.allowOnboardingIntro && !isDelegate() ? entTools.onboardingIntro?.[currentLang()] : undefined
  })
  const onboardingIntroText = computed(() => markupText(content.value?.body ?? '', { '[title]': root.appTitle }))
  const onboardingIntroVideoUrl = computed(() => outsideAddress(content.value?.videoUrl))

  /** Connecting networks may have changed the user's rights, so the settings are loaded again. */
  async function prepare(): Promise<StepAction> {
    if (!(await reloadSettings())) return 'stay'
    return content.value ? 'show' : 'skip'
  }

  return { onboardingIntroText, onboardingIntroVideoUrl, prepare }
}
