/*
 * Edits one stream's automatic posting as a draft and writes it to the user's settings. Data runs
 * one way: the settings entry gives `known`, `known` gives `draft`, and the plan, the reached
 * accounts and the validation are computed from the draft. Before it subscribes or unsubscribes,
 * it reloads the settings and compares them with `known`, so that a change made elsewhere is shown
 * and not overwritten. When a save is kept, `done` runs first, and the shares are loaded again
 * afterwards.
 */
import { computed, reactive, shallowRef } from 'vue'
import { accountsFor, hasLostSome, namesOf, openAccounts, type AccountOption } from '@/articles/accounts'
import { autopostOldArticles } from '@/articles/content/lookups'
import { runSearch } from '@/articles/content/search'
import { splitTarget } from '@/articles/targets'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { currentLang, langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { mayGoOn } from '@/session/meanwhile'
import type { Stream, SubscriptionPeriod } from '@/session/types/Stream'
import { logUser } from '@/session/usageLog'
import { reloadSettings, updateSettings, user } from '@/session/UserData'
import { workingCopy } from '@/session/workingCopy'
import { getShares, scheduled } from '@/shares/ShareArticleService'
import { fillText } from '@/texts/fillText'
import { frenchDay, jsonDate, toDate, type DateValue } from '@/ui/format/dates'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { showToast } from '@/ui/messages/toasts'
import { isAutoPostEnrolled } from './enrolment'

const DAY = 24 * 60 * 60_000
const EXAMPLES = 8

const formatDayDate = (date: DateValue) =>
  currentLang() === 'fr'
    ? frenchDay(date, { day: 'numeric', month: 'long', year: 'numeric' })
    : jsonDate(date, 'MMMM dd yyyy')

/**
 * Both sides are UTC days, so `date` must be an ISO string. A time saved at 23:30 UTC stops being
 * today half an hour later, whatever the user's own clock says.
 */
const isToday = (date?: string) => !!date && date.slice(0, 10) === new Date().toISOString().slice(0, 10)

/** The subscription to a stream's automatic posts: its periods and accounts. */
export function SubscriptionCtrl(stream: Stream, done: () => void) {
  const saved = computed(() => user.settings.artStreams?.[stream.sid])
  const content = { sid: stream.sid, sharingPermissions: { social: true } }
  const targets = computed(() => accountsFor(content))

  /** The subscription as the record has it now, without periods that are over. */
  function savedSubscription() {
    // The fallback to `stream` is for the whole entry, not for single fields: an entry without
    // `networks` doesn't take them from the stream.
    const { autoSubscribeToNewPeriods, enrollAP, networks, subscriptionPeriods = [] } = saved.value ?? stream
    // Local midnight keeps a period that ends at any time today; one that ended at 23:00 yesterday
    // is left out.
    const midnight = new Date().setHours(0, 0, 0, 0)
    return workingCopy({
      isEnrolled: !!enrollAP,
      isSubscribed: isAutoPostEnrolled(stream.sid),
      periods: subscriptionPeriods.filter(({ endDate }) => toDate(endDate)!.getTime() >= midnight),
      autoSubscribeToNewPeriods: !!autoSubscribeToNewPeriods,
      networks,
    })
  }
  /** The subscription that the page has shown to the user. */
  const known = shallowRef(savedSubscription())

  // Connected accounts start as false and the saved choices are laid over them. With LinkedIn and
  // Twitter connected and `{ LinkedIn: true }` saved, the draft has LinkedIn on and Twitter off. A
  // saved account in trouble keeps its saved value, since only the defaults are filtered.
  function toDraft() {
    const { autoSubscribeToNewPeriods, networks, periods } = workingCopy(known.value)
    const connected = targets.value.filter(({ trouble }) => !trouble)
    return {
      periods,
      autoSubscribeToNewPeriods,
      networks: { ...Object.fromEntries(connected.map(({ target }) => [target, false])), ...networks },
      shareOldAPArticles: false,
    }
  }
  const draft = reactive(toDraft())

  /** Whether the subscription is still as the user saw it. If not, they are told, and see the present one. */
  function isCurrent() {
    // A failed reload is passed on as its falsy result, while null stands for settings that loaded
    // but have no entry for this stream.
    const read = async () => (await reloadSettings()) && (saved.value ? savedSubscription() : null)
    // Both sides are built by savedSubscription, so their top-level keys have the same order and
    // the texts can be compared. A period that ran out since the page opened also counts as a
    // change, because only the new side leaves it out.
    const isSame = (now: typeof known.value) => JSON.stringify(now) === JSON.stringify(known.value)
    function show(now: typeof known.value | null) {
      if (!now) return done()
      known.value = now
      // Assigning into the same reactive object keeps the page bound to it. toDraft returns every
      // key of the draft, so unsaved choices give way to the present subscription.
      Object.assign(draft, toDraft())
    }
    return mayGoOn(
      { name: `stream ${stream.sid}`, read, isSame },
      { texts: langDoc.interestsAnalyzeModal.elsewhere, show },
    )
  }

  /** Where the stream really posts. */
  const reached = computed(() => openAccounts({ ...content, socialNetworks: draft.networks }))
  // A sequential stream is controlled by its accounts alone. For others one subscribed period is
  // enough here, even with no account chosen; `problem` checks the account separately.
  const wantsPosts = computed(() =>
    stream.isSequential ? reached.value.length > 0 : draft.periods.some(({ isSubscribed }) => isSubscribed),
  )
  const isSubscribed = computed(() => known.value.isSubscribed)
  const isEnrolled = computed(() => known.value.isEnrolled)

  /** If there is only one account, it is chosen automatically. */
  function chooseOnlyTarget() {
    // Accounts in trouble don't count: if LinkedIn is connected and Twitter has expired, LinkedIn
    // is switched on. Switching off the last period leaves the chosen account as it is.
    const connected = targets.value.filter(({ trouble }) => !trouble)
    if (wantsPosts.value && connected.length === 1) draft.networks[connected[0]!.target] = true
  }

  function setSubscription(index: number, on: boolean) {
    draft.periods[index]!.isSubscribed = on
    chooseOnlyTarget()
  }

  function setAutoSubscribe(on: boolean) {
    draft.autoSubscribeToNewPeriods = on
    // Switching this on also subscribes to the periods already listed; switching it off leaves
    // them as they are.
    if (on) for (const period of draft.periods) period.isSubscribed = true
    chooseOnlyTarget()
  }

  async function useNetwork({ target }: AccountOption) {
    const turnsOn = !draft.networks[target]
    // The switch moves before the question is asked, and goes back if the user declines the
    // warning for IG.
    draft.networks[target] = turnsOn
    if (!turnsOn || splitTarget(target).network !== 'IG') return
    const { gotIt, IGWarningBody, IGWarningTitle } = langDoc.interestsModal
    const answers = noOrYes(langDoc.intro.cancel, gotIt)
    if (!(await confirmAlert(IGWarningTitle, IGWarningBody, answers))) draft.networks[target] = false
  }

  const daysOf = ({ endDate, startDate }: SubscriptionPeriod) =>
    `${formatDayDate(startDate)} - ${formatDayDate(endDate)}`

  /** A sentence that says where and when the stream will post. */
  const plan = computed(() => {
    if (!wantsPosts.value || !reached.value.length) return ''
    const { autoPostPlan, newPeriods, untilUnsubscribed } = langDoc.interestsAnalyzeModal
    const periods = [
      ...draft.periods.filter(({ isSubscribed }) => isSubscribed).map(daysOf),
      ...(draft.autoSubscribeToNewPeriods ? [newPeriods] : []),
    ]
    const when = stream.isSequential ? untilUnsubscribed : periods.join('; ')
    return fillText(autoPostPlan, { '[accounts]': namesOf(reached.value), '[periods]': when })
  })

  // Examples of the stream's posts.

  const preview = useLoadedList(async () => {
    const since = new Date()
    since.setFullYear(since.getFullYear() - 1)
    const { isApprovalRequired, isCompliant, lang, searchType, sid, terms, title } = stream
    const found = await runSearch({
      compliance: isCompliant,
      lang,
      sid,
      code: sid,
      streamTitle: title,
      sinceDays: 365,
      sinceDate: since.toISOString(),
      type: isApprovalRequired ? 'CURATED' : searchType,
      country: 'ALL',
      interests: isApprovalRequired ? [] : terms,
      includeFuture: true,
      sort: { activeDate: -1 },
    })
    return found === 'blocked' ? [] : found
  })
  void preview.load()
  const examples = computed(() => preview.entries.value.slice(0, EXAMPLES))
  // An article without a readable date gives minus infinity and so never counts as old. One from
  // 25 hours ago does, one from 23 hours ago or from the future doesn't.
  const hasOldAPArticles = computed(() =>
    preview.entries.value.some(({ activeDate }) => Date.now() - (toDate(activeDate)?.getTime() ?? Infinity) > DAY),
  )

  // Saving.

  const named = (text: string) => fillText(text, { '[streamName]': stream.title })

  /** Why the user can't subscribe with these choices. */
  function problem(): { body: string; title?: string } | undefined {
    const { oneNetwork, oneSubPeriod, oneSubPeriodTitle } = langDoc.controller
    // The order decides which message comes first. With neither period nor account, a normal
    // stream asks for the period; a sequential one has no periods to ask for, so it always stops
    // here.
    if (!reached.value.length && (wantsPosts.value || stream.isSequential)) return { body: oneNetwork }
    if (!wantsPosts.value) return { body: oneSubPeriod, title: named(oneSubPeriodTitle) }
  }

  // `change` edits the entry inside the record that updateSettings hands over. If the save fails,
  // `done` isn't called and the draft stays, so the user can try again.
  async function save(reason: 'enrollAP' | 'unrollAP', change: (entry: Stream) => void) {
    const saving = () =>
      updateSettings(reason, record => {
        const entry = record.artStreams?.[stream.sid]
        if (entry) change(entry)
      })
    const kept = await whileLoading(saving)
    if (kept) done()
    return kept
  }

  async function subscribe() {
    const found = problem()
    if (found) return showAlert(found.body, 'OK', found.title)
    // `shareOldAPArticles` is a one-time wish and is split off so that it doesn't get into the
    // saved entry. It counts only if the user wasn't subscribed yet.
    const { periods: subscriptionPeriods, shareOldAPArticles, ...chosen } = workingCopy(draft)
    const schedulesOld = shareOldAPArticles && !isSubscribed.value
    const planned = plan.value
    // The reload in isCurrent can change which accounts are open, so the accounts from before are
    // kept for comparison. If some are lost, nothing is written.
    const before = reached.value
    if (!(await isCurrent()) || hasLostSome(before, reached.value)) return
    const kept = await save('enrollAP', entry => {
      const now = new Date().toISOString()
      delete entry.unrollAP
      delete entry.unrollAPDate
      // `??=` keeps the first dates when an existing subscription is changed.
      // tellAboutSubscription relies on this to tell a new subscription from an edited one.
      entry.enrollAPDate ??= now
      entry.autoSubscribeEnabledDate ??= now
      Object.assign(entry, { enrollAP: true, ...chosen, subscriptionPeriods })
    })
    if (!kept) return
    // Not awaited, because its alerts wait for the user and would hold up the scheduling below.
    void tellAboutSubscription(planned)
    // Subscribing has scheduled new shares.
    if (schedulesOld) await autopostOldArticles(stream.sid)
    await getShares(true)
  }

  async function unsubscribe() {
    const texts = langDoc.interestsAnalyzeModal
    const answers = noOrYes(langDoc.controller.btnNotNow, texts.streamUnsubscribeBtn)
    if (!(await confirmAlert(named(texts.unsubscribeTitle), texts.unsubscribeBody, answers))) return
    if (!(await isCurrent())) return
    // The shares are refreshed before they are counted; a stale list would distort the number of
    // removed posts.
    await whileLoading(() => getShares(true))
    const before = scheduled.value.length
    const kept = await save('unrollAP', entry => {
      delete entry.enrollAP
      delete entry.enrollAPDate
      delete entry.networks
      delete entry.autoSubscribeToNewPeriods
      delete entry.autoSubscribeEnabledDate
      const subscriptionPeriods = draft.periods.map(period => ({ ...period, isSubscribed: false }))
      Object.assign(entry, { unrollAP: true, unrollAPDate: new Date().toISOString(), subscriptionPeriods })
    })
    if (!kept) return
    logUser('unroll', stream.sid)
    await getShares(true)
    // With 10 shares before and 6 after, the toast adds a count of 4. If none went, or others were
    // added meanwhile, that part is left out.
    const gone = before - scheduled.value.length
    showToast(named(texts.unsubscribed) + (gone > 0 ? fillText(texts.unscheduledPosts, { '[count]': gone }) : ''))
  }

  // Must run after the save, since it reads the new dates from the settings. Saving again on the
  // day of enrolment shows the success message again.
  async function tellAboutSubscription(planned: string) {
    const texts = langDoc.controller
    const { autoSubscribeEnabledDate, autoSubscribeToNewPeriods, enrollAPDate } = saved.value ?? {}
    if (isToday(enrollAPDate)) {
      const message = autoSubscribeToNewPeriods
        ? texts.streamSubSuccessfulMessageWithAutoSub
        : texts.streamSubSuccessfulMessage
      await showAlert(`${named(message)} ${planned}`, 'OK', texts.streamSubSuccessful)
      await showAlert(texts.reminderBody, 'OK', texts.reminder)
    } else if (autoSubscribeToNewPeriods && isToday(autoSubscribeEnabledDate)) {
      await showAlert(texts.autoSubEnabledMessage, 'OK', texts.autoSubEnabled)
    }
  }

  return {
    draft,
    targets,
    wantsPosts,
    isSubscribed,
    isEnrolled,
    daysOf,
    plan,
    setSubscription,
    setAutoSubscribe,
    useNetwork,
    preview,
    examples,
    hasOldAPArticles,
    subscribe,
    unsubscribe,
  }
}
