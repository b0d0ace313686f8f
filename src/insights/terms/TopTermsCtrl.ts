/*
 * Loads the top interests of the user's readers and of the organisation's for the chosen days, and
 * prepares them for charts. `useReport` passes the days and loads again when they change. The view
 * hands the rows of either list to `chartOf` or to one of the two actions, which use the first few
 * terms.
 */
import { openers } from '@/articles/openers'
import { langDoc } from '@/session/LangService'
import { go, canOpen } from '@/session/navigation'
import { logUser } from '@/session/usageLog'
import { showCustomSearch, user } from '@/session/UserData'
import { cleanAndCapitalize, formatNumber } from '@/ui/format/texts'
import type { TopInterestRow } from '../records'
import { getOrganizationTopInterests, getTopInterests } from '../Stats'
import { useReport } from '../useReport'

/** How many interests are added or searched for at a time. */
const TAKEN = 4

/** Two bars for each interest: shares, and below them the responses. */
function chartOf(rows: TopInterestRow[]) {
  const { and, clicks, has, likesAndComments, shares } = langDoc.topPosts
  const labels = rows.map(({ Term }) => cleanAndCapitalize(Term))
  // Values, labels and readings all keep the order of `rows`, so one index fits them all. Series
  // with the same `bar` share a bar.
  const series = [
    { name: shares, values: rows.map(({ Shares }) => Shares), bar: 0 },
    { name: clicks, values: rows.map(({ Clicks }) => Clicks), bar: 1, colour: 1 },
    { name: likesAndComments, values: rows.map(row => row['Social Interactions']), bar: 1, colour: 1, light: true },
  ]
  const read = (row: number) =>
    series.map(({ name, values }) => `${formatNumber(values[row]!)} ${name}`).join(` ${and} `)
  return { labels, series, readings: labels.map((label, row) => `${label} ${has} ${read(row)}`) }
}

/** The interests of the user's readers, and of the whole organisation's. */
export function TopTermsCtrl() {
  const report = useReport(async (...days) => {
    const [own, organisation] = await Promise.all([getTopInterests(...days), getOrganizationTopInterests(...days)])
    // If either answer is missing, the whole report is.
    return own && organisation && { own, organisation }
  })
  logUser('topInterests', 'reports')

  const first = (rows: TopInterestRow[]) => rows.slice(0, TAKEN).map(({ Term }) => Term)
  // Users without `entTools` may always add interests; others need the permission in it.
  const mayAdd = !user.settings.entTools || !!user.settings.entTools.allowProfSearches

  // An action that the user may not take is undefined.
  return {
    report,
    chartOf,
    addTopTerms: mayAdd ? (rows: TopInterestRow[]) => openers.streamConfig({ terms: first(rows) }) : undefined,
    searchTopTerms:
      showCustomSearch() && canOpen('main.search')
        ? (rows: TopInterestRow[]) => go('main.search', { terms: first(rows).join(', ') })
        : undefined,
  }
}
