/*
 * Finds articles related to a given one in two ways: ordinary articles are left to
 * getMoreLikeThis, while read-only ones start a search for their own interests over the past year.
 */
import { runSearch } from '@/articles/content/search'
import type { Article } from '@/articles/types/Article'
import type { CardItem } from '@/articles/types/CardItem'
import { getMoreLikeThis } from '@/insights/Stats'

/** How many related articles a read-only article shows. */
const TO_READ = 5

/** For a read-only article, other read-only articles of its stream. */
export async function relatedTo(article: CardItem): Promise<Article[] | undefined> {
  if (!article.readOnly) return getMoreLikeThis(article)
  const since = new Date()
  since.setFullYear(since.getFullYear() - 1)
  const found = await runSearch({
    sid: article.sid,
    lang: 'en',
    type: article.streamType,
    interests: article.Content?.split(',') ?? [],
    sinceDate: since.toISOString(),
  })
  // A truthy answer that is no list, such as "blocked", becomes an empty list; a falsy one is
  // passed on.
  if (!Array.isArray(found)) return found && []
  // Without an artid, the link tells articles apart. Filtering comes before the cut to five, so
  // the article itself takes up no place.
  const isOther = ({ artid, Link }: Article) => (artid ? artid !== article.artid : Link !== article.Link)
  return found
    .filter(isOther)
    .slice(0, TO_READ)
    .map(other => ({ ...other, readOnly: true }))
}
