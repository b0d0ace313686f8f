import type { CardHost, ListKind } from './CardHost'

/** What a list lets its cards do and show. */
export interface CardRules {
  /** How far the shares of this list have come; "offered" articles can be shared. */
  stage: 'offered' | 'written' | 'draft' | 'scheduled' | 'recommended' | 'published'
  hasMenu: boolean
  canBeHidden: boolean
  leadsToRelated: boolean
  showsFigures: boolean
  /** Whose clicks, likes and comments made it a top article. */
  showsTopFigures: boolean
  /** Where a share goes, with its comment. In other lists, only posts that the user wrote show this. */
  showsTargets: boolean
  /**
   * Which cards show where their share was published and what came of it: all, the user's own, or those marked as
   * posted.
   */
  showsOutcomeOf: 'none' | 'all' | 'own' | 'posted'
  /** The comment of an article that isn't from the organisation's library. */
  showsWebComment: boolean
  /** The comment of a notification that was shown in a dialog. */
  showsNoticeComment: boolean
  /** Shows a sample in place of a comment's link, which is only made when the article is shared. */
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
  history: { ...usual, stage: 'published', showsFigures: false, showsOutcomeOf: 'all' },
  notice: usual,
  notifications: { ...usual, showsOutcomeOf: 'posted', showsNoticeComment: true, hidesCommentLink: true },
  yearInReview: { ...usual, showsOutcomeOf: 'own' },
  topPosts: { ...usual, showsTopFigures: true },
}

export const rulesOf = ({ list }: CardHost) => cardRules[list]
