import { computed } from 'vue'
import { langDoc } from '@/session/LangService'
import { go, keptParam } from '@/session/navigation'
import { showProspects, showSocialLeads, user } from '@/session/UserData'
import { chooseRange, useLastMonth } from '@/ui/dates/chooseDays'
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

/** One list at a time. Offers and reactions are listed for a range of days. */
export function WorkBenchCtrl() {
  const filters = offeredFilters()
  const filterCode = keptParam('filter', firstFilter(filters))
  const days = useLastMonth()
  /** The place of the lead from which the user comes back. */
  const leadOpened = keptParam<number | undefined>('opened', undefined)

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
    leadOpened.value = leadPos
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
