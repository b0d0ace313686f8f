/*
 * Defines how found articles can be narrowed and sorted on the page. The user's settings decide
 * which filters are on offer, and each filter carries its own test, so callers pick by name and
 * apply fits. Sorting works on the figures in the article statistics.
 */
import type { Article, ArticleStatistics } from '@/articles/types/Article'
import { langDoc } from '@/session/LangService'
import { getSMSApp, user } from '@/session/UserData'

/** Narrows the articles that a search has found. */
export interface Filter {
  /**
   * In contentTypes, "text" means media without picture or video; in sharePermissions, it means
   * that sharing by SMS is allowed.
   */
  name: 'all' | 'article' | 'pdf' | 'img' | 'video' | 'text' | 'social' | 'email' | 'readOnly'
  fits(article: Article): boolean
}

/**
 * Both lists start with this one, so "all" can be chosen whatever the settings are.
 */
const all: Filter = { name: 'all', fits: () => true }

export function contentTypes(): Filter[] {
  // Without these settings, only "all" and "article" remain.
  const { allowCustomEdit, allowFrontendPdfCompose, allowPdfCuration } = user.settings.entTools ?? {}
  const isMedia = ({ shareFormat }: Article) => shareFormat === 'media'
  // Media fall into exactly one of three types. A video with an added image counts as video,
  // because "img" and "text" both rule out videos. An article without a shareFormat counts as an
  // article.
  const types: (Filter | false | undefined)[] = [
    all,
    { name: 'article', fits: ({ shareFormat }) => !shareFormat || shareFormat === 'article' },
    (allowFrontendPdfCompose || allowPdfCuration) && { name: 'pdf', fits: ({ shareFormat }) => shareFormat === 'pdf' },
    allowCustomEdit && { name: 'img', fits: found => isMedia(found) && !!found.addedImage && !found.video },
    allowCustomEdit && { name: 'video', fits: found => isMedia(found) && !!found.video },
    allowCustomEdit && { name: 'text', fits: found => isMedia(found) && !found.video && !found.addedImage },
  ]
  // Types that the settings don't allow are false or undefined at this point.
  return types.filter(type => !!type)
}

/** Whether there is more to choose from than all content and articles. */
export const checkContentTypes = () => contentTypes().length > 2

export function sharePermissions(): Filter[] {
  const { composePermissions } = user.settings.entTools ?? {}
  const { Facebook, LinkedIn, Twitter } = user.settings.socialNetworks ?? {}
  // One permitted way to publish on any of the networks is enough to offer the social filter.
  const publishes = [
    LinkedIn?.share,
    LinkedIn?.companyShare,
    Twitter?.share,
    Twitter?.companyShare,
    Facebook?.companyShare,
  ]
  // For SMS, the permission alone isn't enough: getSMSApp must give an app as well.
  const permissions: (Filter | false | undefined)[] = [
    all,
    publishes.some(Boolean) && { name: 'social', fits: ({ sharingPermissions }) => !!sharingPermissions?.social },
    composePermissions?.email && { name: 'email', fits: ({ sharingPermissions }) => !!sharingPermissions?.email },
    composePermissions?.sms &&
      !!getSMSApp() && { name: 'text', fits: ({ sharingPermissions }) => !!sharingPermissions?.sms },
    {
      name: 'readOnly',
      // An article without sharingPermissions counts as read-only too, thanks to the empty
      // default.
      fits: ({ sharingPermissions: { social, email, sms } = {} }) => !social && !email && !sms,
    },
  ]
  return permissions.filter(permission => !!permission)
}

/**
 * The permission filter is tied to the content filter: without a third content type, it isn't
 * offered even if the setting is on.
 */
export const checkSharePerm = () => checkContentTypes() && !!user.settings.entTools?.allowContentSpecificPermissions

export type SortKey = 'relevancy' | keyof Pick<ArticleStatistics, 'clicks' | 'likes' | 'comments' | 'shares'>

export const sortKeys: SortKey[] = ['relevancy', 'clicks', 'likes', 'comments', 'shares']

/** The text before the figure on a card. */
export const sortFilter = (key: Exclude<SortKey, 'relevancy'>) => langDoc.customSearch[`${key}Filter`]

/** By relevancy, the articles stay in the server's order. */
export const sortArticles = (articles: Article[], key: SortKey) =>
  key === 'relevancy' ? articles : [...articles].sort((a, b) => (b.statistics?.[key] ?? 0) - (a.statistics?.[key] ?? 0))
