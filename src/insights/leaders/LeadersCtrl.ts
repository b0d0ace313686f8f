/*
 * Loads the leaderboard for the report's days and the chosen group, and prepares the ranking, the
 * group menu and the selected leader. The group is also passed to the report as a function, next
 * to the loader that reads it. Whether the user has ever posted, and the groups, don't depend on
 * the days, so they are fetched beside the first list and kept. Choosing a leader either sets the
 * selection or opens a page, depending on the width of the window.
 */
import { useMediaQuery } from '@vueuse/core'
import { computed, ref } from 'vue'
import { langDoc } from '@/session/LangService'
import { go, keptParam } from '@/session/navigation'
import { logUser } from '@/session/usageLog'
import { user } from '@/session/UserData'
import { choicesOf } from '@/ui/menus/MenuItem'
import type { LeaderboardEntry, UserGroups } from '../records'
import { isLeaderOptIn } from '../ReportsCtrl'
import { getLeaderboard, getUserGroups, userHasPosted } from '../Stats'
import { useReport } from '../useReport'

const FEW = 10
const MANY = 25

/** Whether there is room for a profile beside the list. Otherwise it has its own page. */
export const besideList = useMediaQuery('(min-width: 960px)')

const tools = () => user.settings.entTools

/** The colleagues whose shares earned the most points, in the organisation or in a group. */
export function LeadersCtrl(leader?: string | null) {
  const group = keptParam('group', '')
  const groups = ref<UserGroups>()
  const hasPosted = ref<boolean>()
  const showsMore = keptParam('showsMore', false)
  const selected = keptParam('leader', leader)

  const report = useReport(
    async (sd, ed) => {
      // Without access the answer is an empty list, not undefined, which stands for a failed load
      // below. No request is sent.
      if (!tools()?.leaderboards || !isLeaderOptIn()) return []
      const [leaders] = await Promise.all([getLeaderboard(sd, ed, group.value), loadOnce()])
      return hasPosted.value === undefined || !Array.isArray(leaders) ? undefined : leaders
    },
    () => group.value,
  )
  logUser(leader ? 'leaderProfile' : 'leaders', 'reports')

  async function loadOnce() {
    // `hasPosted` doubles as the mark that this has run. It stays undefined when its request
    // fails, so the next load tries again, groups included.
    if (hasPosted.value !== undefined) return
    const [posted, known] = await Promise.all([
      userHasPosted(),
      tools()?.allowLeaderBoardGroupFilter ? getUserGroups() : undefined,
    ])
    hasPosted.value = posted
    groups.value = known
  }

  const leaders = computed(() => report.answer.value ?? [])
  // The list is cut before entries without a score are dropped, so the server's order decides who
  // is in. If 2 of the first 10 have no score, 8 are shown. Equal scores are ordered by first
  // name. `slice` copies, so the sort leaves the answer untouched.
  const ranked = computed(() =>
    leaders.value
      .slice(0, showsMore.value ? MANY : FEW)
      .filter(({ score }) => score)
      .sort((a, b) => b.score! - a.score! || a.firstName.localeCompare(b.firstName)),
  )
  const hasGroups = computed(
    () => !!groups.value?.numberOfClientGroups && Object.keys(groups.value.groups ?? {}).length > 0,
  )

  function filters() {
    const byName = Object.entries(groups.value?.groups ?? {})
      .map(([value, text]) => ({ value, text }))
      .sort((a, b) => a.text.localeCompare(b.text))
    // The empty value means no group, and it stays first because just the names are sorted.
    const all = { value: '', text: langDoc.topPosts.allUsers }
    return choicesOf([all, ...byName], group.value, gid => (group.value = gid))
  }

  function loadSelectedLeader({ uuid }: LeaderboardEntry) {
    if (!besideList.value) return go('main.reports.leaderProfile', { leader: uuid })
    selected.value = uuid
  }

  // The user's own entry and the selected one are looked up in the full list, so they are found
  // even beyond the places shown.
  return {
    report,
    ranked,
    hasPosted,
    hasGroups,
    filters,
    /** The user's own entry, unless they are left out of the reports. */
    currentLeader: computed(() =>
      tools()?.excludeFromReports ? undefined : leaders.value.find(({ currentUser }) => currentUser),
    ),
    selectedLeader: computed(() => leaders.value.find(({ uuid }) => uuid === selected.value)),
    loadSelectedLeader,
    hasMore: computed(() => leaders.value.length > FEW),
    showsMore,
  }
}
