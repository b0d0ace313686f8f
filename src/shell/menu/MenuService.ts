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
import { langDoc } from '@/session/LangService'
import { signOut } from '@/session/leaving'
import { canOpen, go, loadScreen, logSideMenu, type RouteParams } from '@/session/navigation'
import { currentlyDelegating, fullName, isDev, showLeads, showLogout, user } from '@/session/UserData'
import { fetchAhead } from '@/ui/fetchAhead'

export interface Destination {
  text: () => string
  icon: Component
  route?: string
  /** A condition beside the right to open the route. */
  offeredIf?: () => boolean
  /** The side panel opens the page anew with these; the tab bar returns to it as it was left. */
  afresh?: RouteParams
  /** For an entry that leads to no page. */
  act?: () => unknown
}

const mayPublish = () => user.publishAllowed
const afresh = { filter: 'All' }

/** Where header, side panel and tab bar lead. */
// prettier-ignore
export const destinations = {
  home: { text: () => langDoc.sideMenu.home, icon: House, route: 'main.articles', offeredIf: mayPublish, afresh },
  compose: { text: () => langDoc.sideMenu.compose, icon: Plus, route: 'main.compose', offeredIf: mayPublish },
  text: { text: () => langDoc.sideMenu.text, icon: MessageSquare, route: 'main.smscontacts' },
  email: { text: () => langDoc.sideMenu.eCommunication, icon: Mail, route: 'main.eCommunication.dashboard' },
  delegation: { text: () => langDoc.sideMenu.delegation, icon: Users, route: 'main.delegation' },
  leads: { text: () => langDoc.sideMenu.leads, icon: Target, route: 'main.prospects.leads', offeredIf: showLeads },
  prospects: { text: () => langDoc.sideMenu.leads, icon: Target, route: 'main.prospects.prospects', offeredIf: () => !showLeads() },
  engage: { text: () => langDoc.sideMenu.engage, icon: Handshake, route: 'main.engage' },
  reports: { text: () => langDoc.sideMenu.reports, icon: ChartNoAxesColumn, route: 'main.reports', offeredIf: mayPublish },
  settings: { text: () => langDoc.sideMenu.settings, icon: Settings, route: 'main.settings' },
  help: { text: () => langDoc.sideMenu.help, icon: CircleQuestionMark, route: 'main.help', afresh },
  styleGuide: { text: () => 'Style Guide', icon: Palette, act: openStyleGuide, offeredIf: () => isDev() && !!deployment.styleGuideURL },
  logout: { text: () => langDoc.sideMenu.logout, icon: LogOut, act: signOut, offeredIf: showLogout },
  ostrel: { text: () => 'Ostrel delegation', icon: UserCog, route: 'main.ostrel' },

  notifications: { text: () => langDoc.sideMenu.notificationHistory, icon: Bell, route: 'main.notificationHistory' },
  search: { text: () => langDoc.sideMenu.search, icon: Search, route: 'main.search', offeredIf: mayPublish },
  schedule: { text: () => langDoc.sideMenu.schedule, icon: CalendarDays, route: 'main.shares.schedule', offeredIf: mayPublish },
} satisfies Record<string, Destination>

export type DestinationName = keyof typeof destinations

async function openStyleGuide() {
  const { externalLink, styleGuideExternalLinkMsg } = langDoc.controller
  if (await confirmAlert(externalLink, styleGuideExternalLinkMsg)) openOutside(deployment.styleGuideURL)
}

export function isOffered(name: DestinationName): boolean {
  const { route, offeredIf }: Destination = destinations[name]
  return (!route || canOpen(route)) && offeredIf?.() !== false
}

/** Fetches the code of the menu's pages, so that they open at once. */
export const fetchPages = () =>
  fetchAhead(
    ...panelEntries().flatMap(name => {
      const { route }: Destination = destinations[name]
      return route ? () => loadScreen(route) : []
    }),
  )

const offered = (names: DestinationName[]) => names.filter(isOffered)

// prettier-ignore
const panelOrder: DestinationName[] = [
  'home', 'text', 'email', 'delegation', 'leads', 'prospects', 'engage', 'reports', 'settings', 'help', 'styleGuide',
  'logout', 'ostrel',
]

export const panelEntries = () => offered(panelOrder)
export const headerEntries = () => offered(['notifications', 'search', 'schedule'])

// prettier-ignore
const tabOrder: DestinationName[] = [
  'compose', 'text', 'email', 'delegation', 'settings', 'help', 'leads', 'prospects', 'engage', 'ostrel',
]

/**
 * The tabs of a narrow screen, and the entries of its More list. Reports always has its tab, and so has the page that
 * the user starts on.
 */
export function tabBar(): { tabs: DestinationName[]; more: DestinationName[] } {
  if (isOffered('text') && !isOffered('home') && !isOffered('email')) return { tabs: [], more: [] }

  const start = offered(['home', 'text']).slice(0, 1)
  const others = offered(tabOrder).filter(name => !start.includes(name))
  // The right to compose counts even where it has no tab.
  const composeWithoutTab = canOpen('main.compose') && !isOffered('compose') ? 1 : 0
  const room = start.length + others.length + composeWithoutTab > 3 ? 2 : 3
  return { tabs: [...start, 'reports', ...others.slice(0, room)], more: others.slice(room) }
}

/** Names the account owner that the user acts for; "" for their own account. */
export const actingFor = () =>
  currentlyDelegating() && user.settings.profile ? langDoc.sideMenu.delegatingFor + fullName(user.settings.profile) : ''

/** Opens a destination; from the side panel it starts afresh. */
export function openDestination(name: DestinationName, fromPanel = false) {
  const { route, afresh, act }: Destination = destinations[name]
  if (!route) return act?.()
  if (!fromPanel) return go(route)
  return name === 'leads' || name === 'prospects' ? logSideMenu(name, route) : go(route, afresh, !!afresh)
}
