import { campaign } from '@/email/campaign'
import { queryValue } from '@/platform/address'
import type { LaunchIntents } from '@/platform/launch/intents'
import type { UserSettings } from '@/session/types/UserSettings'

export interface Arrival {
  record: Pick<UserSettings, 'publish' | 'profile' | 'entTools'>
  mayCompose: boolean
  mayText: boolean
  intents: Partial<LaunchIntents>
  /** The deep address that was asked for, as a route name. */
  path: string
  /** The query of the page's own address. */
  search: string
  /** The plug-in's page has handed over a person to engage. */
  hasContact: boolean
  canOpen(route: string): boolean
}

export interface FirstScreen {
  route: string
  params?: Record<string, unknown>
  /** The wish that is fulfilled by going there. */
  fulfils?: 'bookmarksIntent' | 'ecommSubscribeIntent' | 'ecommScheduleIntent' | 'urlPath'
  /** Nothing particular was asked for. */
  usual?: boolean
  /** A consumer has come to join an organisation. */
  offersUpgrade?: boolean
}

/** Where a signed-in person goes: the most urgent wish, else the deep address, else what their rights allow. */
export function firstScreen(arrival: Arrival): FirstScreen | undefined {
  return wishedScreen(arrival) ?? deepScreen(arrival) ?? usualScreen(arrival)
}

function wishedScreen({ intents, mayCompose, record }: Arrival): FirstScreen | undefined {
  const { ecommSubscribeIntent, ecommScheduleIntent, emailIntent } = intents
  if (ecommSubscribeIntent)
    return {
      route: 'main.eCommunication.subscribe',
      params: campaign('subscribe', { subscribableid: ecommSubscribeIntent }),
      fulfils: 'ecommSubscribeIntent',
    }
  if (ecommScheduleIntent)
    return {
      route: 'main.eCommunication.schedule',
      params: campaign('schedule', { ecommid: ecommScheduleIntent }),
      fulfils: 'ecommScheduleIntent',
    }
  if (intents.articleIntent) return { route: 'main.articles' }
  if (intents.bookmarksIntent)
    return { route: 'main.articles', params: { streamName: 'Bookmarks' }, fulfils: 'bookmarksIntent' }
  if (intents.urlIntent) {
    const meantForThem = !emailIntent || emailIntent === record.profile?.email
    return { route: mayCompose && meantForThem ? 'main.compose' : 'main.articles' }
  }
  return undefined
}

function deepScreen({ path, canOpen }: Arrival): FirstScreen | undefined {
  const below = (parent: string) => (path.includes(parent) ? path.split(parent).at(-1) : undefined)
  const streamModal = below('main.loadStreamSub.')
  const streamName = below('main.articles.')
  const helpSubject = below('main.help.')
  const collection = below('main.eCommunication.collection.')

  if (streamModal) return { route: 'main.loadStreamSub', params: { streamModal }, fulfils: 'urlPath' }
  if (streamName) return { route: 'main.articles', params: { streamName }, fulfils: 'urlPath' }
  if (helpSubject) return { route: 'main.help', params: { streamName: helpSubject }, fulfils: 'urlPath' }
  const [, leadPos, leadName] = /^main\.detail\.(\d+)(?:\.(.+))?$/.exec(path) ?? []
  if (leadPos && canOpen('main.prospects.leads'))
    return { route: leadName ? 'main.share' : 'main.detail', params: { leadPos, leadName }, fulfils: 'urlPath' }

  const candidates = collection
    ? [`main.eCommunication.collections.${collection}`, 'main.eCommunication.dashboard']
    : [path].filter(route => route !== 'main.articles')
  const route = candidates.find(canOpen)
  return route ? { route, fulfils: 'urlPath' } : undefined
}

function usualScreen({ record, mayText, search, hasContact }: Arrival): FirstScreen | undefined {
  if (!record.entTools && queryValue('email', search) && queryValue('accessCode', search))
    return { route: 'main.settings.account', offersUpgrade: true }
  if (hasContact) return { route: 'main.contact' }
  if (record.publish) return { route: 'main.articles', usual: true }
  return mayText ? { route: 'main.smscontacts', usual: true } : undefined
}
