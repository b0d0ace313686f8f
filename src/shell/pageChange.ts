import { nextTick, watchEffect } from 'vue'
import type { Router } from 'vue-router'
import { pageTitle } from '@/session/navigation'
import { closeConfirmations } from '@/session/popups'
import { root } from '@/session/root'
import { closeAllModals } from '@/ui/dialogs/modals'

/** What goes with a change of the page beside its content: the window's title, the focus, and what lay over the old one. */
export function followPage(router: Router) {
  watchEffect(() => {
    const page = pageTitle()
    document.title = page ? `${page} · ${root.appTitle}` : root.appTitle
  })

  router.afterEach(async (to, from, failure) => {
    if (failure || to.path === from.path) return
    closeAllModals()
    closeConfirmations()
    await nextTick()
    focusPage()
  })
}

/** Who listens to the page hears the new one from its start, unless it has put the focus somewhere itself. */
function focusPage() {
  const page = document.querySelector('main')
  if (page?.contains(document.activeElement) || document.activeElement?.closest('[role$="dialog"]')) return
  page?.focus({ preventScroll: true })
}
