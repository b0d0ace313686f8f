/*
 * Arranges the networks' sections in two columns and passes on `enter`, which reports a finished
 * login.
 */
import { computed, reactive, ref } from 'vue'
import { user } from '@/session/UserData'
import { useConnecting } from './connect'
import { networkSections } from './sections'

export function SocialCtrl() {
  // `reactive` unwraps the `hasFBPerms` ref, so the sections read a plain value.
  const connecting = reactive(useConnecting())
  const accountEmail = ref(user.settings.profile?.email ?? '')

  const columns = computed(() => {
    const sections = networkSections(connecting)
    return [sections.slice(0, 2), sections.slice(2)]
  })

  return {
    columns,
    accountEmail,
    enter: connecting.enter,
  }
}
