/*
 * Loads and holds the statistics of one sent e-mail, sorts its recipients and starts a copy of it.
 * Opening the details and copying both go through `load`, which asks the server again only while
 * there are no figures. Recipients and totals are computed from the shared answer, so they follow
 * whatever it brings.
 */
import { computed, reactive, ref } from 'vue'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { go } from '@/session/navigation'
import { useLoaded } from '@/ui/lists/useLoaded'
import { sentMessageStats } from '../ECommunicationData'
import type { Recipient, SentMessage } from '../records'
import { pushReferrerStack } from '../referrer'

export type SortKey = 'fullName' | 'unsubscribed' | 'retryCount'

const nameOf = ({ firstname, lastname }: Recipient) => `${firstname} ${lastname}`

/** The statistics of a sent e-mail, which load when the user opens them. */
export function useStatistics({ id }: SentMessage) {
  const open = ref(false)
  const {
    answer,
    latest,
    load: loadAnew,
  } = useLoaded(async () => {
    const answer = await sentMessageStats(id)
    // Null becomes an empty object, so duplicateEmail can read its fields and reach the alert.
    // Undefined is passed on as it is.
    return answer === null ? {} : answer
  })

  /** Answers whether they have loaded. An answer without figures is asked for again: the server may have them later. */
  const load = async () => !!answer.value?.stats || loadAnew()

  function showDetails() {
    open.value = !open.value
    if (open.value) void load()
  }

  const sort = ref<{ key?: SortKey; down: boolean }>({ down: false })
  const recipients = computed(() => {
    // Sorting works in place, so it needs this new array; the server's answer keeps its order,
    // which is shown while no key is chosen.
    const rows = (answer.value?.result ?? []).map(row => ({ ...row, fullName: nameOf(row) }))
    const { key, down } = sort.value
    if (!key) return rows
    const direction = down ? -1 : 1
    return rows.sort((a, b) =>
      key === 'fullName'
        ? direction * a.fullName.localeCompare(b.fullName, undefined, { sensitivity: 'base' })
        : direction * (a[key] - b[key]),
    )
  })
  // With fullName, the first call sets down to false, the second to true and the third to false
  // again. Another key starts at false.
  const handleDataSort = (key: SortKey) => (sort.value = { key, down: sort.value.key === key && !sort.value.down })

  /** Opens the scheduling page with a copy of the sent e-mail. */
  async function duplicateEmail() {
    // Ends quietly when loading fails. An answer that came without an ecommid gets the alert below
    // instead.
    if (!(await whileLoading(load))) return
    const { scheduleid, ecommid } = answer.value!
    if (!ecommid) return showAlert(langDoc.sharedTerms.msgSorry)
    const message = { scheduleid, ecommid, isDuplicateHistory: true }
    const back = pushReferrerStack({}, 'main.eCommunication.activity.history')
    await go('main.eCommunication.schedule', { message, ...back }, true)
  }

  const totals = computed(() => answer.value?.stats?.[0])
  return reactive({
    open,
    phase: latest,
    again: load,
    totals,
    showDetails,
    sort,
    recipients,
    handleDataSort,
    duplicateEmail,
  })
}

export type Statistics = ReturnType<typeof useStatistics>
