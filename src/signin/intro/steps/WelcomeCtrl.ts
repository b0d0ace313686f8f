import { computed } from 'vue'
import { outsideAddress } from '@/platform/address'
import { currentLang, langDoc } from '@/session/LangService'
import { goInstead } from '@/session/navigation'
import { root } from '@/session/root'
import { isDelegate, reloadSettings, user } from '@/session/UserData'
import { markupText } from '@/texts/markupText'
import type { Arrival } from '../stepOrder'

/** A text and a film: the organisation's own, or ours for people without one. */
export function WelcomeCtrl() {
  const content = computed(() => {
    const { entTools } = user.settings
    const { onboardingIntroBody: body, onboardingIntroVideoUrl: videoUrl } = langDoc.intro
    if (!entTools) return { body, videoUrl }
    return entTools.allowOnboardingIntro && !isDelegate() ? entTools.onboardingIntro?.[currentLang()] : undefined
  })
  const onboardingIntroText = computed(() => markupText(content.value?.body ?? '', { '[title]': root.appTitle }))
  const onboardingIntroVideoUrl = computed(() => outsideAddress(content.value?.videoUrl))

  /** What has been connected so far may have changed what the person may do, so their record is read again. */
  async function arrive(): Promise<Arrival> {
    const record = await reloadSettings()
    if (record) return content.value ? 'show' : 'pass'
    if (record === false) await goInstead('signin')
    return 'stay'
  }

  return { onboardingIntroText, onboardingIntroVideoUrl, arrive }
}
