import { computed, ref, type Ref } from 'vue'
import { currentLang, langDoc } from '@/session/LangService'
import { dayText, frenchDay, jsonDate, localDate } from '@/ui/format/dates'
import {
  buildDates,
  canChoose,
  dayClasses,
  firstOfMonth,
  stringToDate,
  type DayOptions,
  type GridOptions,
} from './mondrelUtils'

export interface CalendarOptions extends DayOptions, GridOptions {
  /** Says which month to open on when no day is chosen. */
  defaultDate?: Date | string
}

/** One month of a calendar: what it shows, which day the keyboard is on, and the choice. */
export function MondrelCtrl(options: CalendarOptions, model: Ref<string | string[] | undefined>) {
  const chosen = computed(() => [model.value ?? []].flat().filter(Boolean))

  const opensOn = chosen.value[0] || options.defaultDate || options.activeDate || options.schedDates?.[0] || new Date()
  const month = ref(firstOfMonth(stringToDate(opensOn)))
  const nextMonth = computed(() => firstOfMonth(month.value, 1))
  const allowPrevMonth = computed(() => !options.minDate || month.value > stringToDate(options.minDate))
  const allowNextMonth = computed(() => !options.maxDate || nextMonth.value <= stringToDate(options.maxDate))
  function changeMonth(offset: number) {
    month.value = firstOfMonth(month.value, offset)
    visited.value = ''
  }

  const heading = computed(() =>
    currentLang() === 'fr'
      ? frenchDay(month.value, { month: 'short', year: 'numeric' })
      : jsonDate(month.value, 'MMMM yyyy'),
  )
  const weekdays = computed(() => {
    const names = langDoc.datePicker.weekdays
    const { weekStartsOn = 0 } = options
    return [...names.slice(weekStartsOn), ...names.slice(0, weekStartsOn)]
  })

  const cells = computed(() =>
    buildDates(month.value, options).map(day => {
      const classNames = dayClasses(day, month.value, chosen.value, options)
      const has = (name: string) => classNames.includes(`mondrel-${name}`)
      const isDue = has('active') && !has('currentlyActive')
      return {
        date: dayText(day),
        number: day.getDate(),
        classNames,
        disabled: !has('enabled'),
        current: has('currentlyActive'),
        today: has('today') || has('todayDisabled'),
        inMonth: has('currentMonth'),
        /** What the page says by colour alone: that the day belongs to another month, or that something is due. */
        description: [!has('currentMonth') && localDate(day), isDue && langDoc.articleCard.scheduled]
          .filter(Boolean)
          .join(', '),
      }
    }),
  )
  const weeks = computed(() => cells.value.flatMap((_, place, all) => (place % 7 ? [] : [all.slice(place, place + 7)])))

  const visited = ref('')
  /** The one day that the Tab key reaches; the arrow keys move on from there. */
  const tabStop = computed(() => {
    const inMonth = cells.value.filter(cell => cell.inMonth)
    const stop =
      cells.value.find(cell => cell.date === visited.value) ??
      inMonth.find(cell => cell.current) ??
      inMonth.find(cell => cell.today) ??
      inMonth.find(cell => !cell.disabled)
    return (stop ?? inMonth[0]!).date
  })
  /** The day so many places from there, when the page has it. */
  const dayAfter = (places: number) =>
    cells.value[cells.value.findIndex(cell => cell.date === tabStop.value) + places]?.date

  /** Says whether the day could be chosen; in a list, that adds it or takes it out. */
  function setDate(date: string): boolean {
    if (!canChoose(stringToDate(date), options)) return false
    const list = chosen.value
    const toggled = list.includes(date) ? list.filter(other => other !== date) : [...list, date]
    model.value = Array.isArray(model.value) ? toggled : date
    return true
  }

  return {
    allowPrevMonth,
    allowNextMonth,
    changeMonth,
    heading,
    weekdays,
    weeks,
    visited,
    tabStop,
    dayAfter,
    setDate,
  }
}
