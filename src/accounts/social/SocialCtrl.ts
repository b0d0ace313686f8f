import { computed, reactive, ref } from 'vue'
import { user } from '@/session/UserData'
import { useConnecting } from './connect'
import { networkSections } from './sections'

/** The person's accounts on the networks, and their account here. */
export function SocialCtrl() {
  const connecting = useConnecting()
  const state = reactive(connecting)
  const accountEmail = ref(user.settings.profile?.email ?? '')

  /** Two beside each other where there is room. */
  const columns = computed(() => {
    const sections = networkSections(state)
    return [sections.slice(0, 2), sections.slice(2)]
  })

  return {
    columns,
    accountEmail,
    enter: connecting.enter,
  }
}
