import type { CardItem } from '@/articles/types/CardItem'

/** The comments with which articles came, before anybody shared them from here. */
const given = new Map<string, string>()

const keyOf = ({ artid, auid, Link }: CardItem) => artid ?? Link ?? auid

export function rememberComment(card: CardItem) {
  if (!card.shared && !given.has(keyOf(card))) given.set(keyOf(card), card.comment ?? '')
}

/** What an article says again once its share is deleted: what it came with, not what was written for that share. */
export function givenComment(card: CardItem): string {
  const { comment = '', hasAdminComment, quotes } = card
  return given.get(keyOf(card)) ?? (hasAdminComment ? comment || (quotes?.[0]?.quote ?? '') : '')
}
