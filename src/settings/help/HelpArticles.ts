import { reactive, watch } from 'vue'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { Article } from '@/articles/types/Article'
import { reloadTheApp } from '@/platform/windows'
import { get } from '@/session/http'
import type { Stream } from '@/session/types/Stream'
import { user } from '@/session/UserData'
import { getStreamTitle } from '@/ui/format/articles'

/** A subject with what there is to read about it. */
export interface HelpSection {
  stream: Stream
  title: string
  articles: Article[]
}

type Answer = Record<string, Article[]> & { order?: Stream[]; refresh?: boolean }

const FRESH = 20 * 60_000

const nothing = () => ({ sections: [] as HelpSection[], since: 0 })
const held = reactive(nothing())
watch(
  () => user.oid,
  () => Object.assign(held, nothing()),
  { flush: 'sync' },
)

/** What the organisation explains, by subject; nothing when it didn't come. */
export async function getHelpArticles(reload = false): Promise<HelpSection[] | undefined> {
  if (!reload && Date.now() - held.since < FRESH) return held.sections
  const answer = await get<Answer>('/getHelpArticles', {}, { inPassing: true })
  if (answer?.refresh) reloadTheApp(true)
  if (!answer || 'valid' in answer || answer.refresh) return undefined

  const sections = (answer.order ?? []).map(stream => {
    const articles = getArticlePermissions(answer[stream.sid] ?? [])
    return { stream, articles, title: (articles[0] && getStreamTitle(articles[0])) || stream.title }
  })
  Object.assign(held, { sections: sections.filter(({ articles }) => articles.length), since: Date.now() })
  return held.sections
}
