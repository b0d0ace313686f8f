import { inject, provide, reactive, type InjectionKey } from 'vue'
import type { CardHost } from '@/articles/types/CardHost'
import type { CardItem } from '@/articles/types/CardItem'
import { rulesOf } from '@/articles/types/cardRules'
import type { SocialNetworks } from '@/session/types/NetworkAccount'
import type { Channel } from '@/session/UserData'
import { workingCopy } from '@/session/workingCopy'
import { editableCopy, initSocialNetworks } from '@/shares/ShareArticleService'
import { networkComments } from './comment/networkComments'
import type { Post } from './media/Medium'

/**
 * What the share tools work on: an article, a share or a new post, with all that the user writes, chooses and attaches.
 *
 * 1. `startEditing` makes a copy of the card.
 * 2. `keepUnsaved` brings back what the user left unsaved, and keeps what they enter from now on.
 * 3. `saveShare` checks the copy and sends it. The card changes once the server has saved it.
 * 4. `forgetUnsaved` ends it: the share is saved or given up.
 */
export interface Editing extends Post {
  /** The copy that is edited. */
  share: CardItem
  card: CardItem
  /** The card as the user saw it when they began. */
  known: CardItem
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
  /** Set while files are uploaded. `part` goes from 0 to 1. */
  upload?: { part: number; stop: () => void }
  /** The name under which unsaved entries are kept. */
  keptAs: string
  /** Saved or given up: nothing is kept any more. */
  isFinished?: boolean
}

/** An account for which an article is shared. */
export interface AccountRow {
  name: string
  /** The owner's id; the user's own account has none. */
  oid?: string
  networks: SocialNetworks
  /** A copy with the targets of this account and, with `hasOwnComment`, its comment. */
  share: CardItem
  selected: boolean
  hasOwnComment: boolean
}

/** The user is writing a post on the compose page. */
export const isNewPost = ({ card, host }: Pick<Editing, 'card' | 'host'>) =>
  rulesOf(host).stage === 'written' && !card.shared && !card.shareAgain

/**
 * The name under which unsaved entries are kept. Each share of an article has its own: the words of another one must not
 * get into it.
 */
export function nameFor({ artid, auid, Link, oldSURL, shareAgain, shared, sURL }: CardItem): string {
  if (shared && sURL) return `share ${sURL}`
  return shareAgain ? `again ${oldSURL}` : `article ${artid ?? Link ?? auid}`
}

export function startEditing(card: CardItem, host: CardHost, given: Partial<Editing> = {}): Editing {
  const copy = editableCopy(card)
  const { policyViolations: violations = [], preCheckDisposition: disposition = '', shared, socialNetworks } = copy
  return reactive({
    share: {
      ...copy,
      // A saved share has its own comment.
      networkSuggestedComments: shared ? undefined : networkComments(copy),
      socialNetworks: shared && socialNetworks ? socialNetworks : initSocialNetworks(copy),
    },
    card,
    known: workingCopy(card),
    host,
    media: [],
    adding: 0,
    typedLink: '',
    tab: 'social',
    when: 'date',
    changedMoment: false,
    preCheck: { running: false, disposition, violations },
    keptAs: isNewPost({ card, host }) ? 'new post' : nameFor(card),
    ...given,
  })
}

const key: InjectionKey<Editing> = Symbol('the share in the share tools')

export function provideEditing(editing: Editing) {
  provide(key, editing)
  return editing
}

/** For the components inside the share tools. */
export const useEditing = () => inject(key)!
