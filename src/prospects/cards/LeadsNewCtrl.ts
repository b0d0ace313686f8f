import { computed, ref } from 'vue'
import { confirmAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { goInstead } from '@/session/navigation'
import { showProspects, user } from '@/session/UserData'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { getLeads2, isUpdatedLeads, leadWith, newLeads, setLeadStatus } from '../LeadsService'
import type { Lead } from '../records'

/** New leads come in batches. The user keeps or passes them card by card. */
export function LeadsNewCtrl() {
  /** The rest of the batch. The user decides on the first card. */
  const cards = ref<Lead[]>([])
  const totalCards = ref(0)
  const inLaterBatches = ref(0)
  const mostRemaining = ref(0)

  /** The last decision, while it is being saved. */
  let deciding: Promise<void> | undefined

  async function loadBatch() {
    const isOver = !cards.value.length
    await deciding
    // The last decision was refused, so its card is back.
    if (isOver && cards.value.length) return true
    const batch = await getLeads2(true)
    if (!batch) return false
    cards.value = batch
    totalCards.value = batch.length
    inLaterBatches.value = newLeads().length - batch.length
    mostRemaining.value = Math.max(mostRemaining.value, remaining.value)
    return true
  }
  const list = useLoadedList(loadBatch, () => cards.value)

  const remaining = computed(() => cards.value.length + inLaterBatches.value)
  const progWidth = computed(() => `${Math.round((remaining.value / mostRemaining.value) * 100)}%`)

  const without = (lead: Lead) => cards.value.filter(({ uid }) => uid !== lead.uid)

  async function decide(lead: Lead, status: 'A' | 'D') {
    // A new `uid` makes a new card: the old one may still be moving off the screen.
    const again = { ...lead, uid: `${lead.uid}, again` }
    if (await setLeadStatus(lead, status)) return
    const isDecidedElsewhere = isUpdatedLeads() && leadWith(lead.id)?.status !== 'N'
    if (isDecidedElsewhere) void list.load()
    else cards.value = [again, ...without(lead)]
  }
  const cardSwipedRight = (lead: Lead) => (deciding = decide(lead, 'A'))
  const cardSwipedLeft = (lead: Lead) => (deciding = decide(lead, 'D'))

  /** Called when a card is off the screen. After the last one, the next batch loads. */
  async function cardDestroyed(lead: Lead) {
    cards.value = without(lead)
    if (!cards.value.length) await list.load()
  }

  async function showNoLocationSetAlert() {
    const { noLocation, noLocationTitle, ntRghtNowBtn, tkeMeThereBtn } = langDoc.leads
    const goes = await confirmAlert(noLocationTitle, noLocation, [
      { text: ntRghtNowBtn, value: false },
      { text: tkeMeThereBtn, type: 'button-primary', value: true },
    ])
    if (goes) await goInstead('main.settings.adv', { card: 'locations' })
  }

  if (showProspects() && !user.settings.locations?.length) void showNoLocationSetAlert()
  void list.load()

  return { list, cards, totalCards, remaining, progWidth, cardSwipedRight, cardSwipedLeft, cardDestroyed }
}
