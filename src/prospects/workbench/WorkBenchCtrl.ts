import { computed, ref, shallowRef } from 'vue'
import { langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import { showProspects, user } from '@/session/UserData'
import { chooseRange, monthUntilToday, type Days } from '@/ui/dates/chooseDays'
import type { MenuItem } from '@/ui/menus/MenuItem'

/** What the workbench lists: kept news, completed news, readers of offers, or who reacted to posts. */
export type FilterCode = 'Pending' | 'Completed' | 'Offers' | 'SI in progress' | 'SI dismissed'

function offeredFilters(): FilterCode[] {
  const { allowOffers, allowSocialInteractionCapture, enableSocialInteractionLeads } = user.settings.entTools ?? {}
  return [
    ...(showProspects() ? (['Pending', 'Completed'] as const) : []),
    ...(allowOffers ? (['Offers'] as const) : []),
    ...(allowSocialInteractionCapture && enableSocialInteractionLeads
      ? (['SI in progress', 'SI dismissed'] as const)
      : []),
  ]
}

/** News comes first, but for those who have it beside reactions only. */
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

/** From where a lead was opened last: "back" leads there again. */
let left: { visit?: number; filterCode?: FilterCode; days: Days; leadPos: number } | undefined

/** The leads that one works on, one kind at a time, and the days that those of others are looked for in. */
export function WorkBenchCtrl(visit?: number, wanted?: FilterCode) {
  const place = visit && left?.visit === visit ? left : undefined
  const filters = offeredFilters()
  const filterCode = ref(place?.filterCode ?? wanted ?? firstFilter(filters))
  const days = shallowRef<Days>(place?.days ?? monthUntilToday())
  const leadOpened = ref(place?.leadPos)

  function setCurrentFilter(code: FilterCode) {
    filterCode.value = code
    leadOpened.value = undefined
  }

  const choices = (): MenuItem[] =>
    filters.map(code => ({
      text: filterNames()[code],
      checked: code === filterCode.value,
      act: () => setCurrentFilter(code),
    }))

  async function openDatePicker(which: 'start' | 'end') {
    days.value = (await chooseRange(days.value, which)) ?? days.value
  }

  function loadLead(leadPos: number, lid: string) {
    left = { visit, filterCode: filterCode.value, days: days.value, leadPos }
    return go('main.detail', { leadPos: String(leadPos), lid })
  }

  return {
    filterCode,
    filterName: computed(() => filterCode.value && filterNames()[filterCode.value]),
    choices,
    hasDropdown: filters.length > 1,
    /** News is kept whenever it came. */
    isDated: computed(() => !['Pending', 'Completed'].includes(filterCode.value!)),
    days,
    openDatePicker,
    leadOpened,
    loadLead,
  }
}
