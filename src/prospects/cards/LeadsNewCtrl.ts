import { computed, ref } from 'vue'
import { confirmAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { goInstead } from '@/session/navigation'
import { showProspects, user } from '@/session/UserData'
import { useLoadedList } from '@/ui/lists/LoadedList'
import { getLeads2, setLeadStatus } from '../LeadsService'
import type { Lead } from '../records'

/** New leads, to be kept or passed one after the other. */
export function LeadsNewCtrl() {
  /** What is left of the batch: the first card is the one to decide on. */
  const cards = ref<Lead[]>([])
  const totalCards = ref(0)

  async function loadBatch() {
    const batch = await getLeads2(true)
    if (!batch) return false
    cards.value = batch
    totalCards.value = batch.length
    return true
  }
  const list = useLoadedList(loadBatch, () => cards.value)

  const progWidth = computed(() => `${Math.round((cards.value.length / totalCards.value) * 100)}%`)

  const cardSwipedRight = () => setLeadStatus(cards.value[0]!.id, 'A')
  const cardSwipedLeft = () => setLeadStatus(cards.value[0]!.id, 'D')

  /** The first card has left; the last one makes room for the next batch. */
  async function cardDestroyed() {
    cards.value.shift()
    if (!cards.value.length) await list.load()
  }

  async function showNoLocationSetAlert() {
    const { noLocation, noLocationTitle, ntRghtNowBtn, tkeMeThereBtn } = langDoc.leads
    const goes = await confirmAlert(noLocationTitle, noLocation, [
      { text: ntRghtNowBtn, value: false },
      { text: tkeMeThereBtn, type: 'button-primary', value: true },
    ])
    if (goes) await goInstead('main.settings.adv')
  }

  if (showProspects() && !user.settings.locations?.length) void showNoLocationSetAlert()
  void list.load()

  return { list, cards, totalCards, progWidth, cardSwipedRight, cardSwipedLeft, cardDestroyed }
}
