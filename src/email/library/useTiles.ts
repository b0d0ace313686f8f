import { computed, reactive, ref } from 'vue'
import { user } from '@/session/UserData'
import { getContacts, getProfile, queuedMessages } from '../ECommunicationData'
import { isScheduledMessageWarning } from '../messages'
import type { SenderProfile } from '../records'

/** What the dashboard says above the library. */
export function useTiles(fromOnboarding: boolean) {
  const { showContacts, createContacts } = user.settings.entTools?.eCommunicationSettings ?? {}
  const welcomes = ref(!!(fromOnboarding && showContacts && createContacts))
  const sender = ref<SenderProfile>()
  const contactCount = ref<number>()
  /** An e-mail waits for another time: its own has passed. */
  const scheduledWarning = ref(false)

  /** Until the service has told how the person signs, they go by the name of their account. */
  const profile = computed(() => {
    const { profile, default: given } = sender.value ?? {}
    const { firstName = '', lastName = '', headline } = user.settings.profile ?? {}
    return {
      name: profile?.preferredName || `${firstName} ${lastName}`,
      job: profile?.jobTitle || headline,
      pic: given?.myProfileGetHeadshot ? profile?.headshot : undefined,
    }
  })

  async function load() {
    await Promise.all([
      getProfile().then(answer => (sender.value = answer ?? sender.value)),
      queuedMessages({ page: 1, sort: 'scheduledDelivery', dir: 'desc' }).then(
        answer => (scheduledWarning.value = !!answer?.messages?.some(isScheduledMessageWarning)),
      ),
      welcomes.value && getContacts({ page: 1 }).then(answer => (contactCount.value = answer?.total ?? 0)),
    ])
  }

  const hideSuggestion = () => (welcomes.value = false)

  return reactive({ welcomes, hideSuggestion, profile, contactCount, scheduledWarning, load })
}

export type Tiles = ReturnType<typeof useTiles>
