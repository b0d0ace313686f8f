import { inject, provide, reactive, type InjectionKey } from 'vue'
import { isNetwork, splitTarget } from '@/articles/targetKeys'
import type { CardHost } from '@/articles/types/CardHost'
import type { CardItem } from '@/articles/types/CardItem'
import { rulesOf } from '@/articles/types/cardRules'
import { langDoc } from '@/session/LangService'
import type { SocialNetworks } from '@/session/types/NetworkAccount'
import { user, accountKey } from '@/session/UserData'
import { charactersLeft } from '@/shares/commentLength'
import { editableCopy, initSocialNetworks } from '@/shares/ShareArticleService'
import { networkComments } from './comment/networkComments'
import type { Post } from './media/Medium'

export type Tab = 'social' | 'email' | 'sms'

/** One of the accounts that an article is shared for at a time: the person's own, or that of an owner. */
export interface AccountRow {
  name: string
  /** The owner's id; the person's own row has none. */
  oid?: string
  networks: SocialNetworks
  /** Its copy of the share, with targets of its own and, where it has one, a comment. */
  share: CardItem
  selected: boolean
  hasOwnComment: boolean
}

/** A share in the share tools, with all that has been chosen there. */
export interface Editing extends Post {
  /** The copy that is edited: the card changes once the server has agreed. */
  share: CardItem
  card: CardItem
  host: CardHost
  /** Where the card stands in its list. */
  position?: number
  tab: Tab
  /** At its day and time, or at once. */
  when: 'date' | 'now'
  /** The person has looked for another moment than the proposed one. */
  changedMoment: boolean
  /** What the compliance service would say to the comment. */
  preCheck: { running: boolean; disposition: string; violations: string[] }
  /** The accounts, when the article is shared for several. */
  rows?: AccountRow[]
  /** Its files on their way to the server: how much has left, from 0 to 1, and what stops them. */
  upload?: { part: number; stop: () => void }
  /** Under this name what is written outlives a reload, until it has been saved or given up. */
  keptAs: string
  isSettled?: boolean
}

/** A post of one's own that is being written on a page of its own. */
export const isNewPost = ({ card, host }: Pick<Editing, 'card' | 'host'>) =>
  rulesOf(host).stage === 'written' && !card.shared

function nameOf(card: CardItem, host: CardHost) {
  const { artid, auid, Link } = card
  const name = isNewPost({ card, host }) ? 'new post' : (artid ?? Link ?? auid)
  return `unsaved share ${accountKey()} ${name}`
}

export function startEditing(card: CardItem, host: CardHost, given: Partial<Editing> = {}): Editing {
  const copy = editableCopy(card)
  const { policyViolations: violations = [], preCheckDisposition: disposition = '', shared, socialNetworks } = copy
  return reactive({
    share: {
      ...copy,
      networkSuggestedComments: networkComments(copy),
      socialNetworks: shared && socialNetworks ? socialNetworks : initSocialNetworks(copy),
    },
    card,
    host,
    media: [],
    adding: 0,
    tab: 'social',
    when: 'date',
    changedMoment: false,
    preCheck: { running: false, disposition, violations },
    keptAs: nameOf(card, host),
    ...given,
  })
}

const key: InjectionKey<Editing> = Symbol('the share in the share tools')

export function provideEditing(editing: Editing) {
  provide(key, editing)
  return editing
}

/** The share that the pieces of the share tools are about. */
export const useEditing = () => inject(key)!

/** What the comment on a share, or its network's own, leaves on the network of a target. */
export function charactersLeftOn(target: string, share: CardItem): number {
  const { network } = splitTarget(target)
  const own = share.networkSuggestedComments
  const comment = own?.[isNetwork(network) ? network : 'WebShare'] ?? share.comment ?? ''
  const links = { sURLDomain: user.settings.sURLDomain, placeholder: langDoc.shareTools.commentURLPlaceholder }
  return charactersLeft(target, share, comment, links)
}
