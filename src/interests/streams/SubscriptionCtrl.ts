import { computed, reactive, ref } from 'vue'
import { autopostOldArticles } from '@/articles/content/lookups'
import { runSearch } from '@/articles/content/search'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import type { Stream } from '@/session/types/Stream'
import { logUser } from '@/session/usageLog'
import { updateSettings, user } from '@/session/UserData'
import { getShares } from '@/shares/ShareArticleService'
import { fillText } from '@/texts/fillText'
import { toDate } from '@/ui/format/dates'
import { useLoadedList } from '@/ui/lists/LoadedList'
import { autoPostTargets, type AutoPostTarget } from './autoPostTargets'
import { isAutoPostEnrolled } from './enrolment'

const DAY = 24 * 60 * 60_000
const EXAMPLES = 8
/** The maker's own platform is no publication. */
const NOT_PUBLIC = 'Brevano'

const isToday = (date?: string) => !!date && date.slice(0, 10) === new Date().toISOString().slice(0, 10)

/** A subscription to what a stream posts by itself: for which periods, and to which accounts. */
export function SubscriptionCtrl(stream: Stream, done: () => void) {
  const saved = computed(() => user.settings.artStreams?.[stream.sid])
  const targets = computed(() => autoPostTargets(stream))
  const midnight = new Date().setHours(0, 0, 0, 0)
  const periods = (saved.value ?? stream).subscriptionPeriods ?? []

  const draft = reactive({
    periods: periods.filter(({ endDate }) => toDate(endDate)!.getTime() >= midnight).map(period => ({ ...period })),
    autoSubscribeToNewPeriods: !!saved.value?.autoSubscribeToNewPeriods,
    networks: {
      ...Object.fromEntries(targets.value.filter(({ connected }) => connected).map(({ key }) => [key, false])),
      ...saved.value?.networks,
    } as Record<string, boolean>,
    shareOldAPArticles: false,
  })

  const hasTarget = computed(() => Object.entries(draft.networks).some(([key, on]) => on && key !== NOT_PUBLIC))
  const wants = computed(() =>
    stream.isSequential ? hasTarget.value : draft.periods.some(({ isSubscribed }) => isSubscribed),
  )
  const isSubscribed = computed(() => isAutoPostEnrolled(stream.sid))

  /** Whoever has one account only needn't choose it. */
  function chooseOnlyTarget() {
    const connected = targets.value.filter(target => target.connected)
    if (wants.value && connected.length === 1) draft.networks[connected[0]!.key] = true
  }

  function setSubscription(place: number, on: boolean) {
    draft.periods[place]!.isSubscribed = on
    chooseOnlyTarget()
  }

  function setAutoSubscribe(on: boolean) {
    draft.autoSubscribeToNewPeriods = on
    if (on) for (const period of draft.periods) period.isSubscribed = true
    chooseOnlyTarget()
  }

  async function useNetwork({ key, network }: AutoPostTarget, on: boolean) {
    draft.networks[key] = on
    if (!on || network !== 'IG') return
    const { gotIt, IGWarningBody, IGWarningTitle } = langDoc.interestsModal
    const answers = noOrYes(langDoc.intro.cancel, gotIt)
    if (!(await confirmAlert(IGWarningTitle, IGWarningBody, answers))) draft.networks[key] = false
  }

  // What the stream has posted.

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
  const hasOldAPArticles = computed(() =>
    preview.entries.value.some(({ activeDate }) => Date.now() - (toDate(activeDate)?.getTime() ?? Infinity) > DAY),
  )

  // Saving.

  /** Why the subscription can't be saved as it is. */
  function objection(): [body: string, title?: string] | undefined {
    const { oneNetwork, oneSubPeriod, oneSubPeriodTitle } = langDoc.controller
    if (wants.value ? !hasTarget.value : stream.isSequential && !isSubscribed.value) return [oneNetwork]
    if (!wants.value && !saved.value?.enrollAP)
      return [oneSubPeriod, fillText(oneSubPeriodTitle, { '[streamName]': stream.title })]
  }

  function enter(entry: Stream) {
    const now = new Date().toISOString()
    const { autoSubscribeToNewPeriods, networks, periods } = draft
    entry.subscriptionPeriods = periods
    if (wants.value) {
      delete entry.unrollAP
      delete entry.unrollAPDate
      entry.enrollAPDate ??= now
      entry.autoSubscribeEnabledDate ??= now
      return Object.assign(entry, { enrollAP: true, networks, autoSubscribeToNewPeriods })
    }
    delete entry.enrollAP
    delete entry.enrollAPDate
    delete entry.networks
    delete entry.autoSubscribeToNewPeriods
    delete entry.autoSubscribeEnabledDate
    return Object.assign(entry, { unrollAP: true, unrollAPDate: now })
  }

  const saving = ref(false)

  async function save() {
    const reason = objection()
    if (reason) return showAlert(reason[0], 'OK', reason[1])
    saving.value = true
    const subscribes = wants.value
    const schedulesOld = draft.shareOldAPArticles && !isSubscribed.value
    const kept = await updateSettings(subscribes ? 'enrollAP' : 'unrollAP', record => {
      const entry = record.artStreams?.[stream.sid]
      if (entry) enter(entry)
    })
    saving.value = false
    if (!kept) return
    done()
    if (subscribes) void tellAboutSubscription()
    else logUser('unroll', stream.sid)
    // The schedule has changed with it.
    if (schedulesOld) await autopostOldArticles(stream.sid)
    await getShares(true)
  }

  async function tellAboutSubscription() {
    const texts = langDoc.controller
    const { autoSubscribeEnabledDate, autoSubscribeToNewPeriods, enrollAPDate } = saved.value ?? {}
    if (isToday(enrollAPDate)) {
      const message = autoSubscribeToNewPeriods
        ? texts.streamSubSuccessfulMessageWithAutoSub
        : texts.streamSubSuccessfulMessage
      await showAlert(fillText(message, { '[streamName]': stream.title }), 'OK', texts.streamSubSuccessful)
      await showAlert(texts.reminderBody, 'OK', texts.reminder)
    } else if (autoSubscribeToNewPeriods && isToday(autoSubscribeEnabledDate)) {
      await showAlert(texts.autoSubEnabledMessage, 'OK', texts.autoSubEnabled)
    }
  }

  return {
    draft,
    targets,
    wants,
    isSubscribed,
    setSubscription,
    setAutoSubscribe,
    useNetwork,
    preview,
    examples,
    hasOldAPArticles,
    saving,
    save,
  }
}
