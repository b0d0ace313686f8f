import { nextTick, watchEffect } from 'vue'
import type { RouteLocationNormalized, Router } from 'vue-router'
import { pendoTrackShareEvents } from '@/session/analytics'
import { isCovered } from '@/session/loader'
import { pageTitle } from '@/session/navigation'
import { closeConfirmations, popups } from '@/session/popups'
import { root } from '@/session/root'
import { dismissTop } from '@/ui/dialogs/host/stack'
import { closeAllModals } from '@/ui/dialogs/modals'
import { capitalize } from '@/ui/format/texts'

/** With each change of the page: sets the window's title and the focus, and closes the dialogs of the former page. */
export function followPage(router: Router) {
  watchEffect(() => {
    const page = capitalize(root.currentTab) || pageTitle()
    document.title = page ? `${page} · ${root.appTitle}` : root.appTitle
  })

  let goesBack = false
  const { history } = router.options
  const { listen } = history
  // The router itself also hears of "back" and "forward" through this.
  history.listen = follow =>
    listen((to, from, move) => {
      // While the page is saving, the user stays.
      if (move.delta && isCovered() && !popups.length) return history.go(-move.delta, false)
      goesBack = move.direction === 'back'
      follow(to, from, move)
    })

  // "Back" first closes an open dialog, so that what was typed there isn't lost with the page.
  router.beforeEach(() => {
    const hasClosedDialog = goesBack && dismissTop()
    goesBack = false
    return !hasClosedDialog
  })

  let arrived = false
  router.afterEach(async (to, from, failure) => {
    // The page may have refused to be left before the guard above ran.
    goesBack = false
    if (failure || to.path === from.path) return
    const first = !arrived
    arrived ||= to.name !== 'signin'
    noteExploration(to, from)
    closeAllModals()
    closeConfirmations()
    // The first screen starts at its top, like any page that has just loaded.
    if (first) return
    await nextTick()
    focusPage()
  })
}

/** Reports that the user has looked through a page and leaves it without sharing anything. */
function noteExploration(to: RouteLocationNormalized, from: RouteLocationNormalized) {
  const exploration = root.userExploresWithoutTakingAction
  const stays = to.name === from.name && !from.params.streamName
  if (stays || !exploration?.isExploring || exploration.isActionTaken) return
  pendoTrackShareEvents('User Explores Page Without Sharing', {}, from.path)
  root.userExploresWithoutTakingAction = null
}

/** Has screen readers read the new page from its start, unless the page has set the focus itself. */
function focusPage() {
  const page = document.querySelector('main')
  page?.blur()
  if (page?.contains(document.activeElement) || document.activeElement?.closest('[role$="dialog"]')) return
  page?.focus({ preventScroll: true })
}
