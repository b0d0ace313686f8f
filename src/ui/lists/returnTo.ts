import { nextTick, toValue, type MaybeRef } from 'vue'

interface LongList {
  moreDataCanBeLoaded: MaybeRef<boolean>
  loadMoreData(): Promise<void>
}

/** Draws as much of a list as it takes to be where the person left it. */
export async function returnTo(top: number, list: LongList) {
  if (!top) return
  const bottom = top + window.innerHeight
  await nextTick()
  while (document.documentElement.scrollHeight < bottom && toValue(list.moreDataCanBeLoaded)) {
    await list.loadMoreData()
    await nextTick()
  }
  window.scrollTo({ top, behavior: 'instant' })
}
