import { computed, ref, shallowRef } from 'vue'
import { langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import { showProspects, showSocialLeads, user } from '@/session/UserData'
import { chooseRange, monthUntilToday, type Days } from '@/ui/dates/chooseDays'
import { choicesOf } from '@/ui/menus/MenuItem'

/** Kept leads, completed leads, people who took up an offer, and people who reacted to posts (SI). */
export type FilterCode = 'Pending' | 'Completed' | 'Offers' | 'SI in progress' | 'SI dismissed'

function offeredFilters(): FilterCode[] {
  return [
    ...(showProspects() ? (['Pending', 'Completed'] as const) : []),
    ...(user.settings.entTools?.allowOffers ? (['Offers'] as const) : []),
    ...(showSocialLeads() ? (['SI in progress', 'SI dismissed'] as const) : []),
  ]
}

/** Kept leads come first, except for users who have no offers but reactions. */
function firstFilter(offered: FilterCode[]) {
  const withoutOffers = !offered.includes('Offers') && offered.includes('SI in progress')
  return withoutOffers ? 'SI in progress' : offered[0]
}

function filterNames(): Record<FilterCode, string> {
  const { archived, completed, socialInteractions, socialInteractionsDismissed, viewed } = langDoc.workBench
  return {
    Pending: viewed,
    Completed: user.settings.entTools?.crmEnabled ? archived : completed,
    Offers: langDoc.topPosts.offers,
    'SI in progress': socialInteractions,
    'SI dismissed': socialInteractionsDismissed,
  }
}

/** The state of the list from which a lead was opened last: "back" restores it. */
let leftAt: { visit?: number; filterCode?: FilterCode; days: Days; leadPos: number } | undefined

/** One list at a time. Offers and reactions are listed for a range of days. */
export function WorkBenchCtrl(visit?: number, wanted?: FilterCode) {
  const restored = visit && leftAt?.visit === visit ? leftAt : undefined
  const filters = offeredFilters()
  const filterCode = ref(restored?.filterCode ?? wanted ?? firstFilter(filters))
  const days = shallowRef<Days>(restored?.days ?? monthUntilToday())
  const leadOpened = ref(restored?.leadPos)

  function setCurrentFilter(code: FilterCode) {
    filterCode.value = code
    leadOpened.value = undefined
  }

  const choices = () =>
    choicesOf(
      filters.map(code => ({ value: code, text: filterNames()[code] })),
      filterCode.value,
      setCurrentFilter,
    )

  async function openDatePicker(which: 'start' | 'end') {
    days.value = (await chooseRange(days.value, which)) ?? days.value
  }

  function loadLead(leadPos: number, lid: string) {
    leftAt = { visit, filterCode: filterCode.value, days: days.value, leadPos }
    return go('main.detail', { lid })
  }

  return {
    filterCode,
    choices,
    hasDropdown: filters.length > 1,
    /** Kept and completed leads are listed whatever their date. */
    isDated: computed(() => !['Pending', 'Completed'].includes(filterCode.value!)),
    days,
    openDatePicker,
    leadOpened,
    loadLead,
  }
}
