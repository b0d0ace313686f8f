/*
 * Drives the page of the e-mail library: two tabs with their filters, the tiles above them, and
 * the detour of newcomers to the introduction. The controller picks its first tab from the entry
 * and the settings; init then checks for the introduction and loads the data side by side. Opening
 * an e-mail sends the current tab along as the way back, and that tab wins when the library is
 * built again.
 */
import { until } from '@vueuse/core'
import { computed, ref } from 'vue'
import { changesInTurn } from '@/session/acts'
import { upToDate } from '@/session/changes'
import { langDoc } from '@/session/LangService'
import { go, goInstead, notePage } from '@/session/navigation'
import { accountKey, updateSettings, user } from '@/session/UserData'
import { modals } from '@/ui/dialogs/modals'
import { toDate } from '@/ui/format/dates'
import {
  getCategories,
  getOneTimeCommunications,
  getRecurringCommunications,
  setOneTimeBookmark,
  userOnboarded,
} from '../ECommunicationData'
import { emailSettings } from '../emailSettings'
import type { EmailMessage } from '../records'
import { DASHBOARD, pushReferrerStack } from '../referrer'
import { useLibraryTab } from './useLibraryTab'
import { useTiles } from './useTiles'

/**
 * The position is what the settings save: 0 for subscribe, 1 for schedule. Another order would
 * reopen the wrong tab for users with a saved choice.
 */
const kinds = ['subscribe', 'schedule'] as const
type Kind = (typeof kinds)[number]

/**
 * An e-mail without a date sorts last. Two of them compare as 0, where Infinity minus Infinity
 * would give NaN.
 */
const deliveryOf = ({ scheduledDelivery }: EmailMessage) => toDate(scheduledDelivery)?.getTime() ?? Number.MAX_VALUE

export interface Entry {
  /** The tab to open; on the way back from an e-mail, the one that held it. */
  list: string
  fromOnboarding: boolean
}

/** The accounts that are known to have seen the introduction. */
const introduced = new Set<string>()

/** The organisation's library: series with subscribers, and single e-mails that the user schedules. */
export function ECommunicationDashboardCtrl({ list, fromOnboarding }: Entry) {
  const { lang } = user.settings.disObj ?? {}
  const tiles = useTiles(fromOnboarding)

  const categories = ref<{ categoryid: string; title: string }[]>([])
  const filters = {
    subscribe: () => {
      const { filter, tileContent } = langDoc.eCommunication.dashboard
      const frequencies = Object.entries(filter).map(([value, text]) => ({ value, text }))
      return [{ text: tileContent.allContent, value: '' }, ...frequencies]
    },
    // Built anew on each call, so the categories join the menu once they have loaded. Apart from
    // 'bookmarked', a value is compared with an e-mail's frequency, template type and category
    // ids.
    schedule: () => {
      const { allContent, bookmarks, customized, provided } = langDoc.eCommunication.dashboard.tileContent
      const { enableOneTimeBookmarking, enableOneTimeEditableType } = emailSettings()
      return [
        { text: allContent, value: '' },
        ...(enableOneTimeBookmarking ? [{ text: bookmarks, value: 'bookmarked' }] : []),
        ...(enableOneTimeEditableType
          ? [
              { text: customized, value: 'customizable' },
              { text: provided, value: 'fixed' },
            ]
          : []),
        ...categories.value.map(({ title, categoryid }) => ({ text: title, value: categoryid })),
      ]
    },
  }
  const getSingle = () => getOneTimeCommunications({ page: 1, sort: 'lastUpdatedOn', dir: 'desc', lang })
  const tabs = {
    subscribe: useLibraryTab(async () => {
      const answer = await getRecurringCommunications({ page: 1, sort: 'scheduledDelivery', dir: 'asc', lang })
      return answer?.result?.sort((a, b) => deliveryOf(a) - deliveryOf(b))
    }, filters.subscribe),
    schedule: useLibraryTab(async () => (await upToDate(getSingle))?.result, filters.schedule),
  }

  const tab = ref<Kind>(findFirstTab())
  // An entry that names a tab wins, then the organisation's panel if it is 'schedule', then the
  // tab saved last. With the panel on 'subscribe' and a saved 1, the library opens on schedule.
  function findFirstTab(): Kind {
    const { defaultDashboardLibraryPanel: panel } = emailSettings()
    const wanted = kinds.find(kind => kind === list) ?? (panel === 'schedule' ? panel : undefined)
    return wanted ?? kinds[user.settings.defaultECommTabOption ?? 0] ?? 'subscribe'
  }
  function onTabSelected(chosen: Kind) {
    tab.value = chosen
    void updateSettings('eCommTabUpdate', record => (record.defaultECommTabOption = kinds.indexOf(chosen)))
  }

  const isOpen = ref(fromOnboarding || introduced.has(accountKey()))

  // An answer of null leads to the articles, and onBoarded false to the onboarding page; otherwise
  // the library opens. Just this last outcome is remembered for the account, so the others are
  // asked again next time.
  async function introduceNewcomer() {
    if (isOpen.value) return
    // Noted before the first wait: the user may go elsewhere while the server answers or a dialog
    // is open, and must not be pulled away from there.
    const isHere = notePage()
    const answer = await userOnboarded()
    isOpen.value = answer !== null && answer?.onBoarded !== false
    if (isOpen.value) return void introduced.add(accountKey())
    await until(() => modals.length).toBe(0)
    if (!isHere()) return
    if (answer) await goInstead('main.eCommunication.onboarding')
    else await goInstead('main.articles', { filter: 'All' })
  }

  async function load() {
    const loadCategories = getCategories(lang).then(answer => (categories.value = answer?.result ?? []))
    await Promise.all([loadCategories, tiles.load(), ...kinds.map(kind => tabs[kind].load())])
  }

  const init = () => Promise.all([introduceNewcomer(), load()])

  /** A paused subscription, or one without recipients, doesn't count. */
  const isSubscribed = ({ subscriptionid, subscribableid }: EmailMessage) => {
    // Searches the whole list of series, not the filtered one, so the tab's filter can't change
    // the answer. A series that isn't in the list, as before loading, counts as not subscribed.
    const series = tabs.subscribe.all.value.find(message => message.subscribableid === subscribableid)
    return !!subscriptionid && !!series?.active && series.sizeOfContacts + series.sizeOfSegments > 0
  }

  const open = (kind: Kind, message: object) => {
    const here = { list: kind, fromOnboarding }
    return go(`main.eCommunication.${kind}`, { message, ...pushReferrerStack(here, DASHBOARD) }, true)
  }
  const subscribeMessage = ({ subscribableid, ecommid }: EmailMessage) => open('subscribe', { subscribableid, ecommid })
  const scheduleMessage = ({ ecommid }: EmailMessage, customize = false) =>
    open('schedule', customize ? { ecommid, editCustomizable: true } : { ecommid })

  const sendBookmark = changesInTurn(setOneTimeBookmark)
  async function toggleBookmark(message: EmailMessage) {
    // The mark flips before the server is asked, and flips back if the answer is falsy.
    const toggle = () => (message.bookmarked = !message.bookmarked)
    const isWanted = toggle()
    if (!(await sendBookmark(message.ecommid, isWanted))) toggle()
  }

  return {
    /** Newcomers see the introduction before this page. */
    isOpen,
    tiles,
    tabs,
    tab,
    onTabSelected,
    /** Without categories the filter of the single e-mails would be empty. */
    hasFilter: computed(() => tab.value === 'subscribe' || categories.value.length > 0),
    init,
    load,
    isSubscribed,
    subscribeMessage,
    scheduleMessage,
    toggleBookmark,
  }
}
