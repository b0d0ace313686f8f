import type { Article } from '@/articles/types/Article'
import * as is from '../../is'

const text = is.optional(is.nullable(is.text))

/** An article as the client sends it, with the fields that the server reads. */
export const sentArticle = is.record<Article>({
  artid: text,
  auid: text,
  comment: text,
  Content: text,
  CreatedOn: is.optional(is.nullable(is.date)),
  Domain: text,
  Image: text,
  lang: text,
  Link: text,
  sid: text,
  Title: text,
  videoUrl: text,
})
