import { nextTick, onScopeDispose, toValue, type MaybeRef } from 'vue'

interface LongList {
  moreDataCanBeLoaded: MaybeRef<boolean>
  loadMoreData(): Promise<void>
}

/** Once a list has loaded, draws as much of it as it takes to be where the person left it, unless they left again. */
export async function useReturn(top: number, list: LongList, loaded: Promise<unknown>) {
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
