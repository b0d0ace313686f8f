import { reactive } from 'vue'

function monthAgo() {
  const date = new Date()
  date.setMonth(date.getMonth() - 1)
  return date
}

/** All report screens share these dates: the last month, until the user picks others as "yyyy-MM-dd". */
export const reportRange: { chartStartDate: Date | string; chartEndDate: Date | string } = reactive({
  chartStartDate: monthAgo(),
  chartEndDate: new Date(),
})
