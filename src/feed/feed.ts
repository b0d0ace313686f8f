import { inject, provide, reactive, type InjectionKey, type UnwrapNestedRefs } from 'vue'
import { ArticleShareCtrl, type FeedParams } from './ArticleShareCtrl'

export type Feed = UnwrapNestedRefs<ReturnType<typeof ArticleShareCtrl>>

const key: InjectionKey<Feed> = Symbol('the feed')

/** Provides the feed of a screen to its parts, which call `useFeed`. */
export function provideFeed(given: FeedParams): Feed {
  const VM = reactive(ArticleShareCtrl(given))
  provide(key, VM)
  return VM
}

export const useFeed = () => inject(key)!
