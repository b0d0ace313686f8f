import {
  Bell,
  CalendarDays,
  ChartNoAxesColumn,
  CircleQuestionMark,
  Handshake,
  House,
  LogOut,
  Mail,
  MessageSquare,
  Palette,
  Plus,
  Search,
  Settings,
  Target,
  UserCog,
  Users,
} from '@lucide/vue'
import type { Component } from 'vue'
import { deployment } from '@/platform/deployment'
import { openOutside } from '@/platform/windows'
import { confirmAlert } from '@/session/alerts'
import { logoutUser } from '@/session/AppSettings'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { go, logSideMenu, type RouteParams } from '@/session/navigation'
import * as UserData from '@/session/UserData'

const { user } = UserData

export interface Destination {
  text: () => string
  icon: Component
  route?: string
  /** The side panel opens the page anew with these; the tab bar returns to it as it was left. */
  afresh?: RouteParams
  /** What an entry does that leads to no page. */
  act?: () => unknown
}

/** Where header, side panel and tab bar lead. */
export const destinations = {
  home: { text: () => langDoc.sideMenu.home, icon: House, route: 'main.articles', afresh: { filter: 'All' } },
  compose: { text: () => langDoc.sideMenu.compose, icon: Plus, route: 'main.compose' },
  text: { text: () => langDoc.sideMenu.text, icon: MessageSquare, route: 'main.smscontacts' },
  email: { text: () => langDoc.sideMenu.eCommunication, icon: Mail, route: 'main.eCommunication.dashboard' },
  delegation: { text: () => langDoc.sideMenu.delegation, icon: Users, route: 'main.delegation' },
  leads: { text: () => langDoc.sideMenu.leads, icon: Target, route: 'main.prospects.leads' },
  prospects: { text: () => langDoc.sideMenu.leads, icon: Target, route: 'main.prospects.prospects' },
  engage: { text: () => langDoc.sideMenu.engage, icon: Handshake, route: 'main.engage' },
  reports: { text: () => langDoc.sideMenu.reports, icon: ChartNoAxesColumn, route: 'main.reports' },
  settings: { text: () => langDoc.sideMenu.settings, icon: Settings, route: 'main.settings' },
  help: { text: () => langDoc.sideMenu.help, icon: CircleQuestionMark, route: 'main.help', afresh: { filter: 'All' } },
  styleGuide: { text: () => 'Style Guide', icon: Palette, act: openStyleGuide },
  logout: { text: () => langDoc.sideMenu.logout, icon: LogOut, act: () => whileLoading(logoutUser) },
  ostrel: { text: () => 'Ostrel delegation', icon: UserCog, route: 'main.ostrel' },

  notifications: { text: () => langDoc.sideMenu.notificationHistory, icon: Bell, route: 'main.notificationHistory' },
  search: { text: () => langDoc.sideMenu.search, icon: Search, route: 'main.search' },
  schedule: { text: () => langDoc.sideMenu.schedule, icon: CalendarDays, route: 'main.shares.schedule' },
} satisfies Record<string, Destination>

export type DestinationName = keyof typeof destinations

async function openStyleGuide() {
  const { externalLink, styleGuideExternalLinkMsg } = langDoc.controller
  if (await confirmAlert(externalLink, styleGuideExternalLinkMsg)) openOutside(deployment.styleGuideURL)
}

/** What the person may open. */
const rights = (): Partial<Record<DestinationName, boolean>> => ({
  home: user.publishAllowed,
  compose: UserData.allowCompose() && user.publishAllowed,
  text: user.smsAllowed,
  email: user.eCommunicationAllowed,
  delegation: UserData.showDelegation(),
  leads: UserData.showLeads(),
  prospects: UserData.showProspects() && !UserData.showLeads(),
  engage: UserData.showEngage(),
  reports: user.publishAllowed,
  settings: true,
  help: true,
  styleGuide: UserData.isDev() && !!deployment.styleGuideURL,
  logout: UserData.showLogout(),
  ostrel: user.isAdminDelegate,

  notifications: UserData.showNotificationHistory(),
  search: UserData.showCustomSearch() && user.publishAllowed,
  schedule: user.publishAllowed,
})

const allowed = (names: DestinationName[], may = rights()) => names.filter(name => may[name])

// prettier-ignore
const panelOrder: DestinationName[] = [
  'home', 'text', 'email', 'delegation', 'leads', 'prospects', 'engage', 'reports', 'settings', 'help', 'styleGuide',
  'logout', 'ostrel',
]

export const panelEntries = () => allowed(panelOrder)
export const headerEntries = () => allowed(['notifications', 'search', 'schedule'])
export const mayOpen = (name: DestinationName) => !!rights()[name]

// prettier-ignore
const tabOrder: DestinationName[] = [
  'compose', 'text', 'email', 'delegation', 'settings', 'help', 'leads', 'prospects', 'engage', 'ostrel',
]

/**
 * The tabs of a narrow screen, and what only its More list has room for. Reports always has its tab, and so has the
 * page that the person starts on.
 */
export function tabBar(): { tabs: DestinationName[]; more: DestinationName[] } {
  const may = { ...rights(), compose: UserData.allowCompose() }
  if (may.text && !may.home && !may.email) return { tabs: [], more: [] }

  const start = allowed(['home', 'text'], may).slice(0, 1)
  const room = allowed(['home', ...tabOrder], may).length > 3 ? 2 : 3
  const others = allowed(tabOrder, may).filter(name => !start.includes(name) && (name !== 'compose' || may.home))
  return { tabs: [...start, 'reports', ...others.slice(0, room)], more: others.slice(room) }
}

/** For whom the person acts, in words; nothing while they act as themselves. */
export const actingFor = () =>
  UserData.currentlyDelegating() && user.settings.profile
    ? langDoc.sideMenu.delegatingFor + UserData.fullName(user.settings.profile)
    : ''

/** Opens a destination; from the side panel it starts afresh. */
export function openDestination(name: DestinationName, fromPanel = false) {
  const { route, afresh, act }: Destination = destinations[name]
  if (!route) return act?.()
  if (!fromPanel) return go(route)
  return name === 'leads' || name === 'prospects' ? logSideMenu(name, route) : go(route, afresh, !!afresh)
}

/** Says whether a menu target is the page at this address. The e-mail screens count as one. */
export function isActiveNav(route: string | undefined, path: string): boolean {
  const here = path.split('/').filter(Boolean).join('.')
  return route?.startsWith('main.eCommunication.') ? here.startsWith('main.eCommunication.') : here === route
}
