import { nextTick, onScopeDispose, toValue, type MaybeRef } from 'vue'

interface LongList {
  moreDataCanBeLoaded: MaybeRef<boolean>
  loadMoreData(): Promise<void>
}

/** Scrolls a long list to where the user left it, once it has loaded. Does nothing when the user has left again. */
export async function restoreScroll(top: number, list: LongList, loaded: Promise<unknown>) {
  let isLeft = false
  onScopeDispose(() => (isLeft = true), true)
  await loaded
  await nextTick()
  if (!top || isLeft) return
  const bottom = top + window.innerHeight
  while (document.documentElement.scrollHeight < bottom && toValue(list.moreDataCanBeLoaded)) {
    await list.loadMoreData()
    await nextTick()
    if (isLeft) return
  }
  window.scrollTo({ top, behavior: 'instant' })
}
