import { nextTick, watchEffect } from 'vue'
import type { RouteLocationNormalized, Router } from 'vue-router'
import { pendoTrackShareEvents } from '@/session/analytics'
import { pageTitle } from '@/session/navigation'
import { closeConfirmations } from '@/session/popups'
import { root } from '@/session/root'
import { dismissTop } from '@/ui/dialogs/host/stack'
import { closeAllModals } from '@/ui/dialogs/modals'

/** What goes with a change of the page beside its content: the window's title, the focus, and what lay over the old one. */
export function followPage(router: Router) {
  watchEffect(() => {
    const page = pageTitle()
    document.title = page ? `${page} · ${root.appTitle}` : root.appTitle
  })

  // The way back leads out of a dialog first: what was typed there is not lost with the page.
  let goesBack = false
  router.options.history.listen((_to, _from, { direction }) => (goesBack = direction === 'back'))
  router.beforeEach(() => {
    const stays = goesBack && dismissTop()
    goesBack = false
    return !stays
  })

  let arrived = false
  router.afterEach(async (to, from, failure) => {
    // A page that isn't left after all has kept the way back from getting as far as above.
    goesBack = false
    if (failure || to.path === from.path) return
    const first = !arrived
    arrived ||= to.name !== 'signin'
    noteExploration(to, from)
    closeAllModals()
    closeConfirmations()
    // The first screen is read and walked from its top, like any page that has just loaded.
    if (first) return
    await nextTick()
    focusPage()
  })
}

/** Somebody has looked through a page and leaves it without having shared anything. */
function noteExploration(to: RouteLocationNormalized, from: RouteLocationNormalized) {
  const exploration = root.userExploresWithoutTakingAction
  const stays = to.name === from.name && !from.params.streamName
  if (stays || !exploration?.isExploring || exploration.isActionTaken) return
  pendoTrackShareEvents('User Explores Page Without Sharing', {}, from.path)
  root.userExploresWithoutTakingAction = null
}

/** Who listens to the page hears the new one from its start, unless it has put the focus somewhere itself. */
function focusPage() {
  const page = document.querySelector('main')
  page?.blur()
  if (page?.contains(document.activeElement) || document.activeElement?.closest('[role$="dialog"]')) return
  page?.focus({ preventScroll: true })
}
