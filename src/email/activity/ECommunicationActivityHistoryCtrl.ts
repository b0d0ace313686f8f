/*
 * Loads the sent e-mails with a single request and takes both the list and the total figures from
 * its answer. The rows go through `useLoadedList` to `useLongList`, which gets them in steps of
 * `STEP`, while `totals` feeds the figures.
 */
import { computed, ref } from 'vue'
import { langDoc } from '@/session/LangService'
import { formatNumber } from '@/ui/format/texts'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongList } from '@/ui/lists/useLongList'
import { sentMessages } from '../ECommunicationData'
import type { SentTotals } from '../records'
import { formatEmailCount } from './formatEmailCount'

const STEP = 20

/** The sent e-mails, the newest first, and their total figures. */
export function ECommunicationActivityHistoryCtrl() {
  const totals = ref<SentTotals>()

  const sent = useLoadedList(async () => {
    const answer = await sentMessages({ page: 1, sort: 'createdOn', dir: 'desc' })
    totals.value = answer?.stats
    // A repeated id keeps the place of its first row but the content of its last. A failed request
    // passes undefined on instead of an empty list.
    return answer?.result && [...new Map(answer.result.map(row => [row.id, row])).values()]
  })
  const list = useLongList(sent, { first: STEP, step: STEP })

  const figures = computed(() => {
    // Without totals, or with a total of zero, there are no figures at all rather than a row of
    // zeros.
    if (!totals.value?.totalEmail) return []
    const { totalEmail, openCount, openRate, bounceCount } = totals.value
    const { mails, opened, ratio, bounces } = langDoc.eCommunication.activity.history.stats
    return [
      { text: mails, value: formatEmailCount(totalEmail), whole: formatNumber(totalEmail) },
      { text: opened, value: formatNumber(openCount) },
      { text: ratio, value: formatNumber(openRate, 2) },
      { text: bounces, value: formatNumber(bounceCount) },
    ]
  })

  return { list, figures }
}
