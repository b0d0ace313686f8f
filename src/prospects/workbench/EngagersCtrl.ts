import { computed, reactive, shallowRef } from 'vue'
import { outsideAddress } from '@/platform/address'
import { pendoTrack } from '@/platform/analytics'
import type { DismissedLead } from '@/session/types/UserSettings'
import { logUser } from '@/session/usageLog'
import { allSaved, updateSettings } from '@/session/UserData'
import type { Days } from '@/ui/dates/chooseDays'
import { loadExternalWin } from '@/ui/externalLinks'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongList } from '@/ui/lists/useLongList'
import { getSocialInteractionsLeads } from '../LeadsService'
import type { SocialInteraction } from '../records'
import { aggregateByEngager, timeOf, type EngagerGroup } from './engagers'

/** For how long somebody can be dismissed, as the statistics call it. */
const periods = { '1 Month': 2_629_743_833, '6 Months': 15_778_463_000 }
type Period = keyof typeof periods

/** Until they react again, until some time has passed, or for good. */
export type Dismissal = 'forNow' | Period | 'forever'

const track = (event: string, data?: Record<string, string>) =>
  pendoTrack(`${event} -- AQ | Social Interactions Leads`, data)

const untilNext = (interaction: SocialInteraction): DismissedLead => ({
  engagerId: interaction.engagerId,
  lastInteraction: timeOf(interaction),
  expiry: null,
})

const SECOND = 1000
const inSeconds = (time: number) => time - (time % SECOND)

function entryFor([latest]: EngagerGroup, kind: Dismissal): DismissedLead {
  if (kind === 'forNow') return untilNext(latest)
  const expiry = kind === 'forever' ? null : inSeconds(Date.now()) + periods[kind]
  return { engagerId: latest.engagerId, lastInteraction: null, expiry }
}

function trackDismissal(kind: Dismissal) {
  if (kind === 'forever') track('Dismiss Lead Forever Button')
  else if (kind === 'forNow') track('Dismiss Lead For Now Button')
  else track('Dismiss Lead For Period Button', { dismissPeriod: kind })
}

/** Who has reacted to the person's posts within some days: those who are dismissed, or all the others. */
export function EngagersCtrl(days: Days, dismissed: boolean) {
  const found = shallowRef<EngagerGroup[]>([])
  /** Who has changed sides here since. */
  const gone = reactive(new Set<string>())
  const engagerLeadsList = computed(() => found.value.filter(([{ engagerId }]) => !gone.has(engagerId)))

  async function getSocialInteractions() {
    // The server goes by the settings that it has.
    await allSaved()
    const answer = await getSocialInteractionsLeads(...days, dismissed ? 't' : 'f')
    if (answer) found.value = aggregateByEngager(answer.items)
    return !!answer
  }
  const list = useLongList(useLoadedList(getSocialInteractions, () => engagerLeadsList.value))
  void list.load()

  /** Gives people these entries in place of all that they had. They leave the list at once, unless that is refused. */
  async function changeSides(groups: EngagerGroup[], entries: DismissedLead[]) {
    const ids = new Set(groups.map(([{ engagerId }]) => engagerId))
    for (const id of ids) gone.add(id)
    const kept = await updateSettings('dismissedLeads', record => {
      const others = record.dismissedLeads?.filter(({ engagerId }) => !ids.has(engagerId)) ?? []
      record.dismissedLeads = [...others, ...entries]
    })
    if (kept) logUser('leads', dismissed ? 'restoreSocialLead' : 'dismissSocialLead')
    else for (const id of ids) gone.delete(id)
  }

  function dismissLead(group: EngagerGroup, kind: Dismissal) {
    trackDismissal(kind)
    return changeSides([group], [entryFor(group, kind)])
  }

  function dismissAll() {
    track('Dismiss All Leads Link')
    const groups = engagerLeadsList.value
    return changeSides(groups, groups.flat().map(untilNext))
  }

  const restoreDismissed = (group: EngagerGroup) => changeSides([group], [])

  return { list, dismissLead, dismissAll, restoreDismissed }
}

/** Opens the profile of somebody who has reacted, or the post that they reacted to. */
export function goToLead(interaction: SocialInteraction, kind: 'engagerProfile' | 'engageSocialLead') {
  const isProfile = kind === 'engagerProfile'
  const address = interaction[isProfile ? 'Engager profile URL' : 'Content URL']
  if (!outsideAddress(address)) return
  if (isProfile) track('Engage With Profile Link')
  else track('Engage With Post Link', { postInteractionType: interaction.Type === 'LIKE' ? 'Like' : 'Comment' })
  logUser('leads', kind)
  return loadExternalWin(address)
}
