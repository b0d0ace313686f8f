import type { Share } from '../types/Share'

const kept = new Set(
  `Content CreatedOn Domain Image Images Link origLink Score Title origTitle sURL streamTitle streamType sid lang
  suggested addedImage composed rss edited artid delegateRec delegate position activityReco video videoUrl inActiveDate
  sharingPermissions comment videoDuration linkedinMentions commentURL contentId versionId platformSiteId assetType
  profileId shareFormat`.split(/\s+/),
)

let lastKey = 0

/** Differs even for copies made at the same moment. */
const newKey = () => String((lastKey = Math.max(Date.now(), lastKey + 1)))

/** A copy with only the fields that the server stores, and a key of its own. */
export function cleanArticleObj(article: Share): Share {
  const fields = Object.entries(article).filter(([key]) => kept.has(key))
  return { ...Object.fromEntries(fields), auid: newKey() }
}
