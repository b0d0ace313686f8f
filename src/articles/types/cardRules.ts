import type { CardHost, ListKind } from './CardHost'

/** What a list lets its cards do and show. */
export interface CardRules {
  /** How far its shares are; "offered" articles can be shared. */
  stage: 'offered' | 'written' | 'draft' | 'scheduled' | 'recommended' | 'published'
  hasMenu: boolean
  canBeHidden: boolean
  leadsToRelated: boolean
  showsFigures: boolean
  /** Whose clicks, likes and comments made it a top article. */
  showsTopFigures: boolean
  /** Where a share goes, with its comment; in other lists only posts that the user wrote tell this. */
  showsTargets: boolean
  /** Where a published share went and what came of it: on all cards, on the user's own, or on those marked as posted. */
  showsOutcomeOf: 'none' | 'all' | 'own' | 'posted'
  /** The modern card keeps its title once the article is shared. */
  showsSharedTitle: boolean
  /** On articles that aren't from the organisation's library. */
  showsWebComment: boolean
  /** On notifications that stood over the page. */
  showsNoticeComment: boolean
  /** A sample stands for the link in a comment, which is only made when the article is shared. */
  hidesCommentLink: boolean
}

const usual: CardRules = {
  stage: 'offered',
  hasMenu: true,
  canBeHidden: false,
  leadsToRelated: true,
  showsFigures: true,
  showsTopFigures: false,
  showsTargets: false,
  showsOutcomeOf: 'none',
  showsSharedTitle: false,
  showsWebComment: true,
  showsNoticeComment: false,
  hidesCommentLink: false,
}

const cardRules: Record<ListKind, CardRules> = {
  feed: { ...usual, canBeHidden: true, showsTargets: true, showsWebComment: false, hidesCommentLink: true },
  search: { ...usual, showsTargets: true, hidesCommentLink: true },
  related: { ...usual, leadsToRelated: false, showsTargets: true },
  help: { ...usual, hasMenu: false },
  contact: { ...usual, hasMenu: false },
  firstShare: { ...usual, hasMenu: false },
  compose: { ...usual, stage: 'written', hasMenu: false },
  schedule: { ...usual, stage: 'scheduled', showsTargets: true },
  recommended: { ...usual, stage: 'recommended', showsFigures: false },
  drafts: { ...usual, stage: 'draft', hasMenu: false, showsFigures: false },
  history: { ...usual, stage: 'published', showsFigures: false, showsOutcomeOf: 'all', showsSharedTitle: true },
  notice: usual,
  notifications: { ...usual, showsOutcomeOf: 'posted', showsNoticeComment: true, hidesCommentLink: true },
  yearInReview: { ...usual, showsOutcomeOf: 'own', showsSharedTitle: true },
  topPosts: { ...usual, showsTopFigures: true, showsSharedTitle: true },
}

export const rulesOf = ({ list }: CardHost) => cardRules[list]
