/*
 * Builds the list of report pages as entries with a title, a description, an icon and a function
 * that opens the page. An entry is falsy when its route can't be opened or a setting rules it out,
 * and the filter at the end drops it. The list is computed, so it is worked out when it is read.
 * The opt-in test for the leaderboard is exported, because the leaderboard applies the same rule
 * before it loads.
 */
import { ChartNoAxesColumn, ChartPie, Flame, MailOpen, TrendingUp, Trophy } from '@lucide/vue'
import { computed, type Component } from 'vue'
import { pendoTrack } from '@/platform/analytics'
import { langDoc } from '@/session/LangService'
import { go, canOpen } from '@/session/navigation'
import { user } from '@/session/UserData'

/** Nothing while its screen doesn't exist or isn't allowed. */
const page = (route: string, text: string, about: string, icon: Component) =>
  canOpen(route) && { text, about: [about], icon, open: () => go(route) }

/** The user takes part in the leaderboard unless they opted out. */
export const isLeaderOptIn = () => user.settings.isLeaderOptIn ?? true

/** The reports that the user may open. */
export function ReportsCtrl() {
  const entries = computed(() => {
    const { sideMenu, topPosts } = langDoc
    const { allowECommunication, excludeFromReports, leaderboards } = user.settings.entTools ?? {}
    // All three must hold: the organisation has leaderboards, the user isn't left out of the
    // reports, and the user hasn't opted out.
    const takesPart = leaderboards && !excludeFromReports && isLeaderOptIn()
    const emails =
      allowECommunication &&
      page('main.eCommunication.activity.history', sideMenu.emailMetrics, topPosts.subTextEmailMetrics, MailOpen)
    return [
      page('main.reports.insights', topPosts.titleInsights, topPosts.subTextInsights, ChartNoAxesColumn),
      page('main.reports.topArticles', topPosts.titleShares, topPosts.subTextTopShares, Flame),
      page('main.reports.topTerms', topPosts.titleTrending, topPosts.subTextTrending, TrendingUp),
      takesPart && page('main.reports.leaderBoard', topPosts.leaderboard, topPosts.subTextLeaderboard, Trophy),
      page('main.professionalBrand', sideMenu.interestGraph, topPosts.subTextInterestGraphs, ChartPie),
      emails && { ...emails, open: toEmails(emails.open) },
    ].filter(entry => !!entry)
  })

  return { entries }
}

/**
 * Wraps the opening of the e-mail page so that the visit is tracked first, and passes on what
 * `open` returns.
 */
const toEmails = (open: () => unknown) => () => {
  pendoTrack('Ecomm History Redirect Link -- AQ | Reports')
  return open()
}
