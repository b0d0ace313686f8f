import { computed, ref } from 'vue'
import { onReturn } from '@/platform/onReturn'
import { isFuture, toDate } from '@/ui/format/dates'
import { changeMoment, type MomentChange } from '@/ui/format/schedule'

const MINUTE = 60_000
const QUARTER = 15 * MINUTE
const OFFSET = 6 * 60 * MINUTE

/** Six hours from now, on the nearest quarter of an hour. */
export function defaultDelivery(now = Date.now()): Date {
  const minute = Math.floor(now / MINUTE) * MINUTE
  return new Date(Math.floor((minute + QUARTER / 2) / QUARTER) * QUARTER + OFFSET)
}

/** When an e-mail goes out. Without a time that was planned or chosen, or once that has passed, there is a proposal. */
export function useDelivery() {
  const chosen = ref<Date>()
  const proposal = ref(defaultDelivery())
  const deliverOn = computed(() => chosen.value ?? proposal.value)

  const change = (wanted: MomentChange) => (chosen.value = changeMoment(deliverOn.value, wanted))

  function choose(moment?: string) {
    if (isFuture(moment)) chosen.value = toDate(moment)
  }

  function renew() {
    if (isFuture(deliverOn.value)) return
    chosen.value = undefined
    proposal.value = defaultDelivery()
  }
  onReturn(renew)

  return { deliverOn, chosen, change, choose, renew }
}
