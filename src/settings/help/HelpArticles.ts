/*
 * Fetches the help articles, groups them by stream in the order the server gives, and keeps the
 * sections in memory for all callers. An account switch empties them.
 */
import { reactive } from 'vue'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { Article } from '@/articles/types/Article'
import { get } from '@/session/http'
import { reloadOnceDone } from '@/session/leaving'
import type { Stream } from '@/session/types/Stream'
import { onAccountSwitch } from '@/session/UserData'
import { getStreamTitle } from '@/ui/format/articles'

interface HelpSection {
  stream: Stream
  title: string
  articles: Article[]
}

type Answer = Record<string, Article[]> & { order?: Stream[]; refresh?: boolean }

/** How long the articles are kept, in ms. */
const FRESH = 20 * 60_000

/**
 * Each call makes a new array, so a reset shares nothing with the former state. A time of 0 is
 * always too old, which makes the next call fetch.
 */
const empty = () => ({ sections: [] as HelpSection[], since: 0 })
const kept = reactive(empty())
onAccountSwitch(() => Object.assign(kept, empty()))

/** `undefined` when the request failed. */
export async function getHelpArticles(reload = false): Promise<HelpSection[] | undefined> {
  if (!reload && Date.now() - kept.since < FRESH) return kept.sections
  const answer = await get<Answer>('/getHelpArticles')
  if (answer?.refresh) reloadOnceDone()
  // The kept sections stay untouched, so after a failed reload they still serve until their 20
  // minutes are over.
  if (!answer || 'valid' in answer || answer.refresh) return undefined

  const sections = (answer.order ?? []).map(stream => {
    const articles = getArticlePermissions(answer[stream.sid] ?? [])
    return { stream, articles, title: (articles[0] && getStreamTitle(articles[0])) || stream.title }
  })
  // An answer without any articles is kept just as long.
  Object.assign(kept, { sections: sections.filter(({ articles }) => articles.length), since: Date.now() })
  return kept.sections
}
