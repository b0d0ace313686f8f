import { computed, ref } from 'vue'
import { langDoc } from '@/session/LangService'
import { go, keepParams } from '@/session/navigation'
import { showProspects, showSocialLeads, user } from '@/session/UserData'
import { chooseRange, useLastMonth, type Days } from '@/ui/dates/chooseDays'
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

export interface Shown {
  /** The list to start with. */
  filter?: FilterCode
  range?: Days
  /** The place of the lead from which the user comes back. */
  opened?: number
}

/** One list at a time. Offers and reactions are listed for a range of days. */
export function WorkBenchCtrl({ filter, opened, range }: Shown = {}) {
  const filters = offeredFilters()
  const filterCode = ref(filter ?? firstFilter(filters))
  const days = useLastMonth(range)
  const leadOpened = ref(opened)

  function setCurrentFilter(code: FilterCode) {
    filterCode.value = code
    leadOpened.value = undefined
    keepParams({ filter: code, opened: undefined })
  }

  const choices = () =>
    choicesOf(
      filters.map(code => ({ value: code, text: filterNames()[code] })),
      filterCode.value,
      setCurrentFilter,
    )

  async function openDatePicker(which: 'start' | 'end') {
    const range = await chooseRange(days.value, which)
    if (!range) return
    days.value = range
    keepParams({ range })
  }

  function loadLead(leadPos: number, lid: string) {
    keepParams({ opened: leadPos })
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
