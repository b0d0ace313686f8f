import { campaign } from '@/email/campaign'
import { isSameEmail, queryValue } from '@/platform/address'
import type { LaunchIntents } from '@/platform/launch/intents'
import type { UserSettings } from '@/session/types/UserSettings'

export interface StartState {
  record: Pick<UserSettings, 'profile' | 'entTools'>
  mayPublish: boolean
  mayCompose: boolean
  intents: Partial<LaunchIntents>
  /** The address that the user opened, as a route name. */
  path: string
  /** The query of the page's address. */
  search: string
  /** The plug-in's page names a contact. */
  hasContact: boolean
  canOpen(route: string): boolean
}

export interface FirstScreen {
  route: string
  params?: Record<string, unknown>
  /** The field of `root` to clear once the screen is open. */
  clears?: 'bookmarksIntent' | 'ecommSubscribeIntent' | 'ecommScheduleIntent' | 'urlPath'
  /** The user followed no link. */
  isDefault?: boolean
  /** The user may not open what the launch link asks for. */
  isRefused?: boolean
  /** A consumer followed an organisation's link. */
  offersUpgrade?: boolean
}

/**
 * The first screen of a signed-in user: of the launch link, else of the address, else the one that their rights allow.
 * Nothing for a user without any right.
 */
export function firstScreen(start: StartState): FirstScreen | undefined {
  const linked = screenOfLink(start)
  if (linked && start.canOpen(linked.route)) return linked
  const other = screenOfPath(start) ?? defaultScreen(start)
  return linked && other ? { ...other, clears: linked.clears, isRefused: true } : other
}

function screenOfLink({ intents, mayCompose, record }: StartState): FirstScreen | undefined {
  const { ecommSubscribeIntent, ecommScheduleIntent, emailIntent } = intents
  if (ecommSubscribeIntent)
    return {
      route: 'main.eCommunication.subscribe',
      params: campaign('subscribe', { subscribableid: ecommSubscribeIntent }),
      clears: 'ecommSubscribeIntent',
    }
  if (ecommScheduleIntent)
    return {
      route: 'main.eCommunication.schedule',
      params: campaign('schedule', { ecommid: ecommScheduleIntent }),
      clears: 'ecommScheduleIntent',
    }
  if (intents.articleIntent) return { route: 'main.articles' }
  if (intents.bookmarksIntent)
    return { route: 'main.articles', params: { streamName: 'Bookmarks' }, clears: 'bookmarksIntent' }
  if (intents.urlIntent) {
    const isForUser = !emailIntent || isSameEmail(emailIntent, record.profile?.email)
    return { route: mayCompose && isForUser ? 'main.compose' : 'main.articles' }
  }
  return undefined
}

function screenOfPath({ path, canOpen }: StartState): FirstScreen | undefined {
  const partAfter = (parent: string) => (path.includes(parent) ? path.split(parent).at(-1) : undefined)
  const streamModal = partAfter('main.loadStreamSub.')
  const streamName = partAfter('main.articles.')
  const helpStream = partAfter('main.help.')
  const contactUID = partAfter('main.smschat.')
  const collection = partAfter('main.eCommunication.collection.')

  if (streamModal) return { route: 'main.loadStreamSub', params: { streamModal }, clears: 'urlPath' }
  if (streamName) return { route: 'main.articles', params: { streamName }, clears: 'urlPath' }
  if (helpStream) return { route: 'main.help', params: { streamName: helpStream }, clears: 'urlPath' }
  if (contactUID && canOpen('main.smschat')) return { route: 'main.smschat', params: { contactUID }, clears: 'urlPath' }
  const [, lid, leadName] = /^main\.detail\.([^.]+)(?:\.(.+))?$/.exec(path) ?? []
  if (lid && canOpen('main.prospects.leads'))
    return { route: leadName ? 'main.share' : 'main.detail', params: { lid, leadName }, clears: 'urlPath' }

  const candidates = collection
    ? [`main.eCommunication.collections.${collection}`, 'main.eCommunication.dashboard']
    : [path].filter(route => route !== 'main.articles')
  const route = candidates.find(canOpen)
  return route ? { route, clears: 'urlPath' } : undefined
}

function defaultScreen({ record, mayPublish, search, hasContact, canOpen }: StartState): FirstScreen | undefined {
  if (!record.entTools && queryValue('email', search) && queryValue('accessCode', search))
    return { route: 'main.settings.account', offersUpgrade: true }
  if (hasContact) return { route: 'main.contact' }
  if (mayPublish) return { route: 'main.articles', isDefault: true }
  const route = ['main.smscontacts', 'main.eCommunication.dashboard', 'main.delegation'].find(canOpen)
  return route ? { route, isDefault: true } : undefined
}
