import { reactive } from 'vue'

function monthAgo() {
  const date = new Date()
  date.setMonth(date.getMonth() - 1)
  return date
}

/** The dates that all report screens share: one calendar month back until somebody picks others, as "yyyy-MM-dd". */
export const reportRange: { chartStartDate: Date | string; chartEndDate: Date | string } = reactive({
  chartStartDate: monthAgo(),
  chartEndDate: new Date(),
})
