import { inject, provide, reactive, type InjectionKey } from 'vue'
import { asSeen, nameOf } from '@/articles/card/shown'
import { cleanArticleObj } from '@/articles/content/cleanArticleObj'
import { savedId } from '@/articles/content/shares'
import type { CardHost } from '@/articles/types/CardHost'
import type { CardItem } from '@/articles/types/CardItem'
import { rulesOf } from '@/articles/types/cardRules'
import type { Share } from '@/articles/types/Share'
import { newKey } from '@/platform/keptFiles'
import type { Channel } from '@/session/UserData'
import { editableCopy, initSocialNetworks, type Advisor } from '@/shares/ShareArticleService'
import { networkComments } from './comment/networkComments'
import type { Post } from './media/Medium'

/**
 * What the share tools work on: an article, a share or a new post, with all that the user writes, chooses and attaches.
 *
 * 1. `startEditing` makes a copy of what the card shows.
 * 2. `keepUnsaved` brings back what the user left unsaved, and keeps what they enter from now on.
 * 3. `saveShare` checks the copy and sends it. All cards show the share once the server has saved it.
 * 4. `endEditing` ends it: the share is saved or given up.
 */
export interface Editing extends Post {
  /** Its files are kept under this number, and the tries to save it that got no answer. */
  id: number
  /** The copy that is edited. */
  share: CardItem
  /** The article or the share as the user saw it when they began. */
  card: CardItem
  host: CardHost
  /** Where the card stands in its list. */
  position?: number
  tab: Channel
  /** At its day and time, or at once. */
  when: 'date' | 'now'
  /** The user has looked for another moment than the proposed one. */
  changedMoment: boolean
  /** The verdict of the compliance service on the comment. */
  preCheck: { running: boolean; disposition: string; violations: string[] }
  /** Set while an article is shared for several accounts. */
  rows?: AccountRow[]
  /** The user wants another post of the article beside those that it has. */
  isAnother?: boolean
  /** Set while files are uploaded. `part` goes from 0 to 1. */
  upload?: { part: number; stop: () => void }
  /** The name under which unsaved entries are kept. */
  keptAs: string
  /** Saved or given up: nothing is kept any more. */
  isFinished?: boolean
  /** The share that came of it. */
  saved?: Share
}

/** An account for which an article is shared. */
export interface AccountRow extends Advisor {
  /** The owner's id; the user's own account has none. */
  oid?: string
  /** A copy with the targets of this account and, with `hasOwnComment`, its comment. */
  share: CardItem
  selected: boolean
  hasOwnComment: boolean
}

const NEW_POST = 'new post'

/** The user is writing a post on the compose page. */
export const isNewPost = ({ keptAs }: Pick<Editing, 'keptAs'>) => keptAs === NEW_POST

export function startEditing(shown: CardItem, host: CardHost, given: Partial<Editing> = {}): Editing {
  const card = asSeen(shown)
  const copy = editableCopy(card)
  const isSaved = !!savedId(card)
  const isNew = rulesOf(host).stage === 'written' && !isSaved && !card.shareAgain
  const { policyViolations: violations = [], preCheckDisposition: disposition = '', socialNetworks } = copy
  return reactive({
    id: newKey(),
    share: {
      ...copy,
      // A saved share has its own comment.
      networkSuggestedComments: isSaved ? undefined : networkComments(copy),
      socialNetworks: (isSaved && socialNetworks) || initSocialNetworks(copy),
    },
    card,
    host,
    media: [],
    adding: 0,
    typedLink: '',
    tab: 'social',
    when: 'date',
    changedMoment: false,
    preCheck: { running: false, disposition, violations },
    keptAs: isNew ? NEW_POST : nameOf(card),
    isAnother: card.shareAgain,
    ...given,
  })
}

/** A copy that makes a new share of what has been shared before. */
export const toShareAgain = (card: CardItem): CardItem => ({
  ...cleanArticleObj(card),
  artReShareId: Date.now(),
  oldSURL: card.sURL,
  shareAgain: true,
})

const key: InjectionKey<Editing> = Symbol('the share in the share tools')

export function provideEditing(editing: Editing) {
  provide(key, editing)
  return editing
}

/** For the components inside the share tools. */
export const useEditing = () => inject(key)!
