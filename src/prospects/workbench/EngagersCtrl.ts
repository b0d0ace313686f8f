/*
 * Lists the people who reacted to the user's posts and keeps their dismissals in the user's
 * settings. Loading fetches the reactions and groups them by person into `found`; the list shows
 * those groups whose person isn't in `hidden`. Dismissing and restoring both run through
 * `setDismissals`, which hides people first, then replaces their entries in `dismissedLeads`, and
 * shows them again if saving fails. `goToLead` uses none of this state and opens a profile or
 * post.
 */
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

/** In ms. The names go into the usage statistics. */
const periods = { '1 Month': 2_629_743_833, '6 Months': 15_778_463_000 }
/**
 * Taken from the keys, so a period added above is at once a valid `Dismissal`, with its length and
 * its name for the statistics.
 */
type Period = keyof typeof periods

/** "forNow": until the person reacts again. */
export type Dismissal = 'forNow' | Period | 'forever'

const track = (event: string, data?: Record<string, string>) =>
  pendoTrack(`${event} -- AQ | Social Interactions Leads`, data)

/**
 * `lastInteraction` is what tells this from a dismissal forever, where both fields are null. An
 * unreadable date gives 0, which still isn't null.
 */
const untilNext = (interaction: SocialInteraction): DismissedLead => ({
  engagerId: interaction.engagerId,
  lastInteraction: timeOf(interaction),
  expiry: null,
})

const SECOND = 1000
/**
 * Cuts off the milliseconds: 12:00:00.750 becomes 12:00:00.000.
 */
const inSeconds = (time: number) => time - (time % SECOND)

/**
 * The first reaction of a group is the newest, as `aggregateByEngager` sorts them, so "forNow"
 * counts from the latest one.
 */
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

/** The people who reacted to the user's posts on these days: the dismissed ones, or all others. */
export function EngagersCtrl(days: Days, dismissed: boolean) {
  // Shallow is enough because a load replaces the whole array and nothing changes a group in
  // place.
  const found = shallowRef<EngagerGroup[]>([])
  /** People dismissed or restored here; hidden at once. */
  const hidden = reactive(new Set<string>())
  const engagerLeadsList = computed(() => found.value.filter(([{ engagerId }]) => !hidden.has(engagerId)))

  async function getSocialInteractions() {
    // The server filters by the saved settings.
    await allSaved()
    const answer = await getSocialInteractionsLeads(...days, dismissed ? 't' : 'f')
    // Without an answer the groups found earlier stay, and the result is false.
    if (answer) found.value = aggregateByEngager(answer.items)
    return !!answer
  }
  const list = useLongList(useLoadedList(getSocialInteractions, () => engagerLeadsList.value))
  // Loading starts as soon as the controller is made; callers watch the list instead of awaiting
  // this.
  void list.load()

  /** Replaces all dismissals of these people. They leave the list at once, and come back when the server refuses. */
  async function setDismissals(groups: EngagerGroup[], entries: DismissedLead[]) {
    const ids = new Set(groups.map(([{ engagerId }]) => engagerId))
    for (const id of ids) hidden.add(id)
    // Old entries of these people go before the new ones are added, so a changed dismissal doesn't
    // leave the former one behind. With empty `entries` this restores them.
    const isSaved = await updateSettings('dismissedLeads', record => {
      const others = record.dismissedLeads?.filter(({ engagerId }) => !ids.has(engagerId)) ?? []
      record.dismissedLeads = [...others, ...entries]
    })
    // Usage is logged after a successful save only. The ids then stay in `hidden`, so these people
    // remain out of this list even if it loads again.
    if (isSaved) logUser('leads', dismissed ? 'restoreSocialLead' : 'dismissSocialLead')
    else for (const id of ids) hidden.delete(id)
  }

  function dismissLead(group: EngagerGroup, kind: Dismissal) {
    trackDismissal(kind)
    return setDismissals([group], [entryFor(group, kind)])
  }

  function dismissAll(groups: EngagerGroup[]) {
    track('Dismiss All Leads Link')
    return setDismissals(groups, groups.flat().map(untilNext))
  }

  const restoreDismissed = (group: EngagerGroup) => setDismissals([group], [])

  return { list, dismissLead, dismissAll, restoreDismissed }
}

/** Opens the profile of the person, or the post that they reacted to. */
export function goToLead(interaction: SocialInteraction, kind: 'engagerProfile' | 'engageSocialLead') {
  const isProfile = kind === 'engagerProfile'
  const address = interaction[isProfile ? 'Engager profile URL' : 'Content URL']
  // An address that isn't accepted ends the call before anything is tracked or logged.
  if (!outsideAddress(address)) return
  if (isProfile) track('Engage With Profile Link')
  else track('Engage With Post Link', { postInteractionType: interaction.Type === 'LIKE' ? 'Like' : 'Comment' })
  logUser('leads', kind)
  return loadExternalWin(address)
}
