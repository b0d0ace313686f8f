import type { CardItem } from '@/articles/types/CardItem'
import { user } from '@/session/UserData'

/** The comments that came with articles: a card shows the comment of its share while there is one. */
const given = new Map<string, string>()

const keyOf = ({ artid, auid, Link }: CardItem) => artid ?? Link ?? auid

export function rememberComment(card: CardItem) {
  if (!card.shared && !given.has(keyOf(card))) given.set(keyOf(card), card.comment ?? '')
}

/** The comment for a card whose share was deleted. */
export function givenComment(card: CardItem): string {
  const { comment = '', commentURL = '', edited, hasAdminComment, quotes, sURL } = card
  const known = given.get(keyOf(card))
  if (known !== undefined) return known
  if (edited && !hasAdminComment) return ''
  // The share had its own short link in place of the article's.
  const text = comment.replaceAll(`${user.settings.sURLDomain}${sURL}`, commentURL)
  return text || (hasAdminComment && quotes?.[0]?.quote) || ''
}
