/*
 * Loads the user's figures and the offers together and turns them into the cards of the overview.
 * The cards are computed from the loaded answer and are undefined until there is one, while cards
 * for features that the user lacks are undefined one by one. The title of the yearly review is
 * worked out apart from the report.
 */
import { computed } from 'vue'
import { langDoc } from '@/session/LangService'
import { logUser } from '@/session/usageLog'
import { showYearInReview, user } from '@/session/UserData'
import { yearOf, yearSummary } from '../review/summary'
import { getOfferData, getUserInsights, userHasPosted } from '../Stats'
import { useReport } from '../useReport'
import { activityChart, directChart, networksChart, showsOffers, typesChart } from './charts'
import { contentFigures, engagementFigures, offerFigures, readerFigures } from './figures'

/** Whether the user may share by e-mail, text or copied link. */
function sharesDirectly() {
  // Settings without any tools count as permission; otherwise one of the five is enough.
  const { entTools: tools } = user.settings
  return (
    !tools ||
    !!(tools.allowAppEmail || tools.allowEmail || tools.allowAppSMS || tools.allowECommunication || tools.copyLink)
  )
}

/** How much the user shared, and how readers responded. */
export function InsightsCtrl() {
  const report = useReport(async (...days) => {
    const [summary, offers] = await Promise.all([getUserInsights(...days), getOfferData(...days)])
    if (!summary || !offers) return undefined
    // Shares to single people count too: 0 shares and 2 of `deviceShare` are not empty.
    const isEmpty = !summary.shares && !summary.deviceShare.shares
    // The extra request is sent just for an empty period, as any share proves that the user has
    // posted. A failed request gives undefined, which counts as having posted; just a clear
    // `false` doesn't.
    return { summary, offers, isEmpty, hasPosted: !isEmpty || (await userHasPosted()) !== false }
  })
  logUser('insights', 'reports')

  const cards = computed(() => {
    if (!report.answer.value) return undefined
    const { offers, summary } = report.answer.value
    return {
      activity: activityChart(summary, offers),
      content: contentFigures(summary),
      engagement: engagementFigures(summary),
      readers: readerFigures(summary),
      offers: showsOffers() ? offerFigures(offers) : undefined,
      direct: sharesDirectly() ? directChart(summary) : undefined,
      types: typesChart(summary),
      networks: networksChart(summary),
    }
  })

  /** The title of the review, which names its year. */
  const review = computed(() => {
    // The first four digits in a row are replaced, so a text with "2000" shows the summary's year
    // there. Without permission or a summary the title is empty.
    const summary = yearSummary()
    if (!showYearInReview() || !summary) return ''
    return langDoc.yearInReview.reportsPageLink.replace(/\d{4}/, String(yearOf(summary)))
  })

  return { report, cards, review }
}
