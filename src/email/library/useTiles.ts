/*
 * Gathers what the tiles above the library show: the sender's profile, a welcome with the number
 * of contacts, and a warning about scheduled e-mails. The settings are read once, when the tiles
 * are built; load then fills the refs, and the answer is one reactive object, so its users need no
 * `.value`.
 */
import { computed, reactive, ref } from 'vue'
import { user } from '@/session/UserData'
import { getContacts, getProfile, queuedMessages } from '../ECommunicationData'
import { emailSettings } from '../emailSettings'
import { isScheduledMessageWarning } from '../messages'
import type { SenderProfile } from '../records'

/** The data of the tiles above the library. */
export function useTiles(fromOnboarding: boolean) {
  const { showContacts, createContacts } = emailSettings()
  const showsWelcome = ref(!!(fromOnboarding && showContacts && createContacts))
  const sender = ref<SenderProfile>()
  const contactCount = ref<number>()
  /** A scheduled e-mail has missed its time and needs a new one. */
  const scheduledWarning = ref(false)

  /** The sender's name; the name of the account until that has loaded. */
  const profile = computed(() => {
    // The sender's picture appears only if the defaults have myProfileGetHeadshot on; name and job
    // fall back to the account's profile.
    const { profile, default: given } = sender.value ?? {}
    const { firstName = '', lastName = '', headline } = user.settings.profile ?? {}
    return {
      name: profile?.preferredName || `${firstName} ${lastName}`,
      job: profile?.jobTitle || headline,
      pic: given?.myProfileGetHeadshot ? profile?.headshot : undefined,
    }
  })

  async function load() {
    // An empty answer keeps the sender from an earlier load. The contacts are requested only while
    // the welcome shows, so hiding it also spares later loads that request.
    await Promise.all([
      getProfile().then(answer => (sender.value = answer ?? sender.value)),
      queuedMessages({ page: 1, sort: 'scheduledDelivery', dir: 'desc' }).then(
        answer => (scheduledWarning.value = !!answer?.messages?.some(isScheduledMessageWarning)),
      ),
      showsWelcome.value && getContacts({ page: 1 }).then(answer => (contactCount.value = answer?.total ?? 0)),
    ])
  }

  const hideSuggestion = () => (showsWelcome.value = false)

  return reactive({ showsWelcome, hideSuggestion, profile, contactCount, scheduledWarning, load })
}

export type Tiles = ReturnType<typeof useTiles>
