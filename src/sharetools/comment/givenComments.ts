import type { CardItem } from '@/articles/types/CardItem'

/** The comments that came with articles: a card shows the comment of its share while there is one. */
const given = new Map<string, string>()

const keyOf = ({ artid, auid, Link }: CardItem) => artid ?? Link ?? auid

export function rememberComment(card: CardItem) {
  if (!card.shared && !given.has(keyOf(card))) given.set(keyOf(card), card.comment ?? '')
}

/** The comment for a card whose share was deleted. */
export function givenComment(card: CardItem): string {
  const { comment = '', hasAdminComment, quotes } = card
  return given.get(keyOf(card)) ?? (hasAdminComment ? comment || (quotes?.[0]?.quote ?? '') : '')
}
