import { computed, reactive, ref, shallowRef } from 'vue'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { go } from '@/session/navigation'
import { sentMessageStats } from '../ECommunicationData'
import type { Recipient, SentMessage, SentStatistics } from '../records'
import { pushReferrerStack } from '../referrer'

export type SortKey = 'fullName' | 'unsubscribed' | 'retryCount'

const nameOf = ({ firstname, lastname }: Recipient) => `${firstname} ${lastname}`

/** What became of one sent e-mail: asked for when the person wants to know, and then kept. */
export function useStatistics({ id }: SentMessage) {
  const open = ref(false)
  const held = shallowRef<Partial<SentStatistics>>()
  const phase = ref<'loading' | 'failed' | 'ready'>('loading')

  async function load(): Promise<Partial<SentStatistics> | undefined> {
    // Nothing may be known yet: the next time tells.
    if (held.value?.stats) return held.value
    phase.value = 'loading'
    const answer = await sentMessageStats(id)
    phase.value = answer === undefined ? 'failed' : 'ready'
    held.value = answer ?? {}
    return answer === undefined ? undefined : held.value
  }
  function showDetails() {
    open.value = !open.value
    if (open.value) void load()
  }

  // Who got it.

  const sort = ref<{ key?: SortKey; down: boolean }>({ down: false })
  const recipients = computed(() => {
    const rows = (held.value?.result ?? []).map(row => ({ ...row, fullName: nameOf(row) }))
    const { key, down } = sort.value
    if (!key) return rows
    const way = down ? -1 : 1
    return rows.sort((a, b) =>
      key === 'fullName'
        ? way * a.fullName.localeCompare(b.fullName, undefined, { sensitivity: 'base' })
        : way * (a[key] - b[key]),
    )
  })
  const handleDataSort = (key: SortKey) => (sort.value = { key, down: sort.value.key === key && !sort.value.down })

  /** Sends the e-mail again: as a new one, which begins with what this one held. */
  async function duplicateEmail() {
    const known = await whileLoading(load)
    if (!known) return
    const { scheduleid, ecommid } = known
    if (!ecommid) return showAlert(langDoc.sharedTerms.msgSorry)
    const message = { scheduleid, ecommid, isDuplicateHistory: true }
    const back = pushReferrerStack({}, 'main.eCommunication.activity.history')
    await go('main.eCommunication.schedule', { message, ...back }, true)
  }

  return reactive({ open, phase, held, load, showDetails, sort, recipients, handleDataSort, duplicateEmail })
}

export type Statistics = ReturnType<typeof useStatistics>
