import { reactive } from 'vue'

function monthAgo() {
  const date = new Date()
  date.setMonth(date.getMonth() - 1)
  return date
}

type Day = Date | string

const chosen = reactive<{ start?: Day; end?: Day }>({})

/** All report screens share these dates: the last month until today, until the user picks others as "yyyy-MM-dd". */
export const reportRange = {
  get chosen(): [start: Day, end: Day] | undefined {
    return chosen.start && chosen.end ? [chosen.start, chosen.end] : undefined
  },
  get chartStartDate(): Day {
    return chosen.start ?? monthAgo()
  },
  set chartStartDate(day) {
    chosen.start = day
  },
  get chartEndDate(): Day {
    return chosen.end ?? new Date()
  },
  set chartEndDate(day) {
    chosen.end = day
  },
}
