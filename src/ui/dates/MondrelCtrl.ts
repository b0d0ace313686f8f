/*
 * Works out what a month calendar shows and lets its user change, without drawing it. The month on
 * show and the caller's `model` are the state; cells, weeks, heading and limits are computed from
 * them and the options, so changing the month or choosing a day only writes a ref. `visited` is
 * left to the caller to fill, and decides where the keyboard enters the grid.
 */
import { computed, ref, type Ref } from 'vue'
import { currentLang, langDoc } from '@/session/LangService'
import { dayText, frenchDay, jsonDate, localDate } from '@/ui/format/dates'
import { scheduledDayText } from '@/ui/format/schedule'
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
  /** Opens this month when no day is chosen. */
  defaultDate?: Date | string
}

export function MondrelCtrl(options: CalendarOptions, model: Ref<string | string[] | undefined>) {
  // Gives both kinds of model one shape: undefined and an empty text become an empty list, a
  // single day a list of one.
  const chosen = computed(() => [model.value ?? []].flat().filter(Boolean))

  const { activeDate, defaultDate, schedDates = [] } = options
  // Read once, so a later change of the model doesn't turn the page.
  const opensOn = chosen.value[0] || defaultDate || activeDate || schedDates[0] || scheduledDayText()
  const month = ref(firstOfMonth(stringToDate(opensOn)))
  const nextMonth = computed(() => firstOfMonth(month.value, 1))
  // Compares the first of the month: with 10 March as `minDate`, 1 April may go back, 1 March may
  // not.
  const allowPrevMonth = computed(() => !options.minDate || month.value > stringToDate(options.minDate))
  const allowNextMonth = computed(() => !options.maxDate || nextMonth.value <= stringToDate(options.maxDate))
  function changeMonth(offset: number) {
    month.value = firstOfMonth(month.value, offset)
    // A day visited before may also appear at the edge of the new month's grid, and would keep the
    // tab stop there.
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
      // The states are read back from the class names, so that `dayClasses` alone decides them.
      // `has` compares whole names: `disabled-schedule` isn't `disabled`.
      const classNames = dayClasses(day, month.value, chosen.value, options)
      const has = (name: string) => classNames.includes(`mondrel-${name}`)
      // A chosen day can carry `active` as well, which then doesn't mean that something is
      // planned.
      const isPlanned = has('active') && !has('currentlyActive')
      return {
        date: dayText(day),
        number: day.getDate(),
        classNames,
        disabled: !has('enabled'),
        current: has('currentlyActive'),
        today: has('today') || has('todayDisabled'),
        inMonth: has('currentMonth'),
        /** Tells screen readers what only the colour shows: another month, or something planned. */
        description: [!has('currentMonth') && localDate(day), isPlanned && langDoc.articleCard.scheduled]
          .filter(Boolean)
          .join(', '),
      }
    }),
  )
  // Indexes 0, 7, 14 and so on each start a row, the others add nothing: 42 cells make 6 weeks.
  const weeks = computed(() => cells.value.flatMap((_, index, all) => (index % 7 ? [] : [all.slice(index, index + 7)])))

  /** The day that had the focus last. */
  const visited = ref('')
  /** The Tab key reaches only this day; the arrow keys reach the others. */
  const tabStop = computed(() => {
    const inMonth = cells.value.filter(cell => cell.inMonth)
    // A visited day may lie outside the month, the other candidates may not. If no day can be
    // chosen, the first of the month still takes the focus.
    const stop =
      cells.value.find(cell => cell.date === visited.value) ??
      inMonth.find(cell => cell.current) ??
      inMonth.find(cell => cell.today) ??
      inMonth.find(cell => !cell.disabled)
    return (stop ?? inMonth[0]!).date
  })
  /** The day so many days after `tabStop`, if this month shows it. */
  const dayAfter = (places: number) =>
    cells.value[cells.value.findIndex(cell => cell.date === tabStop.value) + places]?.date

  /** Chooses a day; in a list, adds or removes it. Returns whether it can be chosen. */
  function setDate(date: string): boolean {
    if (!canChoose(stringToDate(date), options)) return false
    const list = chosen.value
    // A new day goes to the end, so the list is in order of choice, not of date.
    const toggled = list.includes(date) ? list.filter(other => other !== date) : [...list, date]
    // An undefined model counts as a single day; to collect several, it must start as an array.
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
