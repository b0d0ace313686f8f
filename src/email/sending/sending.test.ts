/*
 * Runs the controllers of the schedule and subscription screens without rendering anything and
 * checks what a person would notice: alerts, the route, and what the server then holds. A test
 * opens a page, chooses recipients or a time, presses a button, closes the popups that this
 * brings, and reads the queue or history back. The popups, the router and the list of requests are
 * shared, so a popup left open disturbs the next exact check. Helpers that lose answers or cut the
 * connection must be set up before the action they are to hit. Many actions are started without
 * awaiting them, because their popup has to be answered by the test itself.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { routeParams } from '@/session/navigation'
import { popups } from '@/session/popups'
import { routerWith } from '@/session/testing'
import { loadSettings, user } from '@/session/UserData'
import { scheduledDayText, slotOf } from '@/ui/format/schedule'
import { disconnect, loseAnswers, reconnect, replaceAnswer, requests, signInAs } from '@server/testing'
import { CustomizationCtrl } from '../customizing/CustomizationCtrl'
import {
  archiveContact,
  getAllContacts,
  getScheduled,
  getSegments,
  getSubscription,
  manageSegment,
  queuedMessages,
  scheduleMessage,
  sentMessages,
  sentMessageStats,
} from '../ECommunicationData'
import type { EmailContact, QueuedMessage } from '../records'
import { DASHBOARD } from '../referrer'
import { defaultDelivery } from './delivery'
import { ECommunicationScheduleCtrl, type ToSend } from './ECommunicationScheduleCtrl'
import { ECommunicationSubscribeCtrl } from './ECommunicationSubscribeCtrl'

const PAGE = 'main.eCommunication.schedule'
const HISTORY = 'main.eCommunication.activity.history'
const router = routerWith('elsewhere', DASHBOARD, PAGE, HISTORY)

let everybody: EmailContact[]

// The language texts, the settings and the contacts exist only from here on. Tables of `test.each`
// are built earlier, while the module loads, so their cells hold functions that read these values
// later.
beforeEach(async () => {
  await setInitLang()
  await allTexts()
  await signInAs('member')
  await loadSettings()
  everybody = (await getAllContacts({}, 100))!.result!
  await router.push('/elsewhere')
})

/**
 * A failed load ends the waiting too, so a test that needs the recipients has to check for 'ready'
 * or load again.
 */
const loaded = ({ recipients }: { recipients: { phase: string } }) =>
  vi.waitFor(() => expect(recipients.phase).not.toBe('loading'))

/**
 * Holds the watchers and disposal callbacks of the page opened last. Starting another page stops
 * them, but the functions of the older view model can still be called.
 */
let page = effectScope()

/** Opens the page, or opens it anew without leaving it first, as a reload does. */
function start(toSend: ToSend) {
  page.stop()
  page = effectScope()
  return page.run(() => ECommunicationScheduleCtrl(toSend))!
}

async function open(toSend: ToSend) {
  const VM = start(toSend)
  await loaded(VM)
  return VM
}

/**
 * A function, since the texts aren't there yet when the module is loaded.
 */
const texts = () => langDoc.eCommunication.message
/** Waits for an alert with this text, and closes it. */
async function expectAlert(text: string) {
  // Compares the whole list, so a second popup or a leftover one fails the test just as a wrong
  // text does. It polls, which lets the action that brings the alert go on in the meantime.
  await vi.waitFor(() => expect(popups.map(({ body }) => body)).toEqual([text]))
  popups[0]!.close()
}
const inDays = (days: number) => new Date(Date.now() + days * 86_400_000)
/**
 * Looks at the first page of the queue only.
 */
const waiting = async (ecommid: string) =>
  (await queuedMessages({ page: 1 }))!.messages!.filter(row => row.ecommid === ecommid)

// The rows fit six hours added to a time rounded to the nearest quarter, with seconds ignored.
// 14:07:59 counts as 7 minutes, which is nearer to 0 than to 15, and gives 20:00; 14:08 gives
// 20:15. 14:53 rounds up into the next hour, and 23:55 passes midnight to 06:00.
test.each([
  ['14:07:59', '20:00'],
  ['14:08', '20:15'],
  ['14:52:30', '20:45'],
  ['14:53', '21:00'],
  ['23:55', '06:00'],
])('at %s the suggested time is %s', (now, then) => {
  // Input and result are both in UTC, so the time zone of the machine doesn't shift the expected
  // text. Characters 11 to 15 of the ISO text are hours and minutes; the day isn't compared.
  expect(
    defaultDelivery(Date.parse(`2026-03-05T${now}Z`))
      .toISOString()
      .slice(11, 16),
  ).toBe(then)
})

/**
 * The contact with the address of the signed-in user. It is looked up at each call, as both sides
 * are loaded anew before each test.
 */
const own = () => everybody.filter(({ email }) => email === user.settings.profile!.email)

/** With several problems, the alert names the first. */
test.each<[string, () => EmailContact[], number, () => string, string?]>([
  ['more than 50 people', () => everybody.slice(0, 51), 400, () => texts().schedule.feedback.moreThan50Contacts],
  ['nobody', () => [], 400, () => texts().schedule.feedback.emptySelection],
  ['after its last day', own, 400, () => texts().schedule.feedback.passedInactiveDate],
  ['after its approval ends', own, 40, () => texts().schedule.feedback.passedInactiveDate, 'outlook'],
  ['in the past', own, -1, () => texts().schedule.feedback.passedCurrentDate],
  ['only the user', own, 1, () => texts().schedule.cannotAddSystemConatctList],
  [
    'only inactive people',
    () => everybody.filter(({ status }) => status !== 1),
    1,
    () => langDoc.eCommunication.activity.history.failedMessages.maxAttempt,
  ],
])('an e-mail isn’t sent to or when: %s', async (_, contacts, days, reason, ecommid = 'fraud') => {
  // The table mixes problems on purpose. 51 people or nobody in 400 days is reported as a matter
  // of the selection, not of the date; the user alone in 400 days is reported as a matter of the
  // date. Only with a day that is allowed, as tomorrow, does the alert say that the user is the
  // only recipient.
  const VM = await open({ ecommid })
  VM.recipients.chosen = { contacts: contacts(), segments: [] }
  VM.changeDelivery({ day: scheduledDayText(inDays(days)) })
  void VM.schedule()
  await expectAlert(reason())
  expect(requests).not.toContain('POST /e-communication/message/schedule/upsert')
})

test('an e-mail is scheduled, moved with all its recipients, and cancelled', async () => {
  const created = await open({ ecommid: 'thanks' })
  // 50 is the largest number that passes, as the table above has 51 refused.
  created.recipients.chosen = { contacts: everybody.slice(0, 50), segments: [] }
  created.changeDelivery({ day: scheduledDayText(inDays(3)), time: { hours: 9, minutes: 30 } })
  void created.schedule()
  await expectAlert(texts().schedule.feedback.insert.success)
  expect(router.currentRoute.value.name).toBe(DASHBOARD)
  const [row] = await waiting('thanks')
  expect(slotOf(new Date(row!.scheduledDelivery))).toEqual({ ...slotOf(inDays(3)), time: '09:30' })

  // Only the request for the recipients fails. The planned time still has to show, and the
  // recipients must be loaded again before the e-mail is saved.
  disconnect(path => path.endsWith('/contacts/ids'))
  const { ecommid, scheduleid } = row!
  const moved = await open({ ecommid, scheduleid })
  expect([moved.recipients.phase, moved.deliverOn.value.toISOString()]).toEqual(['failed', row!.scheduledDelivery])
  reconnect()
  await moved.recipients.again()
  moved.changeDelivery({ time: { hours: 11, minutes: 0 } })
  void moved.schedule()
  await expectAlert(texts().schedule.feedback.update.success)
  const { schedule } = (await getScheduled(scheduleid))!
  expect([slotOf(new Date(schedule.deliverOn)).time, schedule.contacts.length]).toEqual(['11:00', 49])

  const unwanted = await open({ ecommid, scheduleid })
  // Cancelling has to work without recipients, although scheduling with an empty selection is
  // refused.
  unwanted.recipients.chosen = { contacts: [], segments: [] }
  void unwanted.cancelScheduledMessage()
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  popups[0]!.close(true)
  await expectAlert(texts().schedule.feedback.update.cancel)
  expect(await waiting('thanks')).toEqual([])
})

/**
 * Takes them from the front, so a smaller selection is always the beginning of a larger one. Going
 * from `reachable(2)` to `reachable(3)` therefore adds exactly one person, the one at index 2.
 */
const reachable = (count: number) => everybody.filter(({ status }) => status === 1).slice(0, count)

test('an e-mail isn’t sent to a list without active members', async () => {
  // The list itself has members, but none with status 1, so a check for an empty selection alone
  // wouldn't stop this e-mail.
  const members = everybody.filter(({ status }) => status !== 1).map(({ id }) => id)
  await manageSegment({ name: 'Gone', description: '', isPublished: true, members })
  const VM = await open({ ecommid: 'fraud' })
  const segments = (await getSegments())!.result!
  VM.recipients.chosen = { contacts: [], segments: segments.filter(({ name }) => name === 'Gone') }
  void VM.schedule(true)
  await expectAlert(langDoc.eCommunication.activity.history.failedMessages.maxAttempt)
  expect(requests).not.toContain(`POST ${UPSERT}`)
})

/**
 * Tests further up may use this constant too: their bodies run once the whole module has been
 * evaluated.
 */
const UPSERT = '/e-communication/message/schedule/upsert'
const history = async () => (await sentMessages({ page: 1 }))!.result!

/** Presses "Send Soon", replies to its question, and answers that question. */
async function sendSoon(VM: Awaited<ReturnType<typeof open>>, sure = true) {
  // Awaiting this at once would block, because the sending goes on only after its question has
  // been closed below.
  const sending = VM.schedule(true)
  await vi.waitFor(() => expect(popups[0]?.title).toBe(texts().schedule.delivery.soon))
  const question = String(popups[0]!.body)
  popups[0]!.close(sure)
  await sending
  return question
}

test('"Send Soon" first tells who gets the e-mail and how many, and sends nothing when the user cancels', async () => {
  const VM = await open({ ecommid: 'thanks' })
  const segments = (await getSegments())!.result!
  VM.recipients.chosen = { contacts: reachable(2), segments }
  const question = await sendSoon(VM, false)
  const named = segments.filter(({ name }) => question.includes(name))
  expect(named).toEqual(segments.filter(({ isPublished }) => isPublished))
  // Makes sure that there is an unpublished list; without one, the check before would prove
  // nothing about leaving such lists out.
  expect(named.length).toBeLessThan(segments.length)
  expect(requests).not.toContain(`POST ${UPSERT}`)

  await sendSoon(VM)
  // Only `Date` is faked. Real timers keep running, so requests and `vi.waitFor` still work while
  // the history is read as of a minute later.
  vi.useFakeTimers({ now: Date.now() + 60_000, toFake: ['Date'] })
  const sent = (await history()).at(-1)
  vi.useRealTimers()
  // The number in brackets must equal the count of recipients that the server recorded, so a
  // person who is chosen directly and is also in a list must not make the two differ.
  expect(question).toContain(`(${(await sentMessageStats(sent!.id))!.result!.length})`)
})

test.each([
  ['is lost', () => loseAnswers(path => path === UPSERT)],
  ['has no record', () => replaceAnswer(UPSERT, '')],
])('an e-mail counts as scheduled when the answer %s but the server has it', async (_, loseAnswer) => {
  const VM = await open({ ecommid: 'thanks' })
  VM.recipients.chosen = { contacts: reachable(1), segments: [] }
  // Only the answer to the upsert is hit. The queue and the history can still be read, so
  // `scheduleOnce` finds the e-mail within the same try and the user sees an ordinary success.
  loseAnswer()
  void VM.schedule()
  await expectAlert(texts().schedule.feedback.insert.success)
  expect([router.currentRoute.value.name, await waiting('thanks')]).toEqual([DASHBOARD, [expect.anything()]])
})

/** Acts while the connection breaks: the request arrives, but its answer gets lost, and the server can't be asked. */
async function loseConnection(act: () => Promise<unknown>) {
  // The queue is cut off only when the upsert comes by, so whatever the page asks before that
  // still works. Without the queue, `latestIds` answers undefined, and the try ends without anyone
  // knowing whether the e-mail arrived.
  loseAnswers(path => {
    if (path === UPSERT) disconnect(path => path.includes('/messages/queued'))
    return path === UPSERT
  })
  await act()
  reconnect()
}

test('after a lost answer, the next try changes the schedule that the server has', async () => {
  const VM = await open({ ecommid: 'thanks' })
  VM.recipients.chosen = { contacts: reachable(1), segments: [] }
  await loseConnection(VM.schedule)
  expect(router.currentRoute.value.name).toBe('elsewhere')

  VM.recipients.chosen = { contacts: reachable(3), segments: [] }
  // While the earlier try can't be looked up, `scheduleOnce` returns before sending. That is why
  // there is still one upsert after the second press.
  disconnect(path => path.includes('/messages/queued'))
  await VM.schedule()
  expect(requests.filter(request => request.endsWith(UPSERT))).toHaveLength(1)
  reconnect()
  // Now the earlier schedule is found waiting, and its id goes into the new request. The queue
  // keeps one row, with three contacts instead of one. The user still reads the text for a new
  // e-mail, as they never heard of the first success.
  void VM.schedule()
  await expectAlert(texts().schedule.feedback.insert.success)
  const rows = await waiting('thanks')
  expect(rows).toHaveLength(1)
  expect((await getScheduled(rows[0]!.scheduleid))!.schedule.contacts).toHaveLength(3)
})

test('an e-mail that was sent in spite of a lost answer goes only to recipients who were added since', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  // The history holds other e-mails as well, so the test counts from here: one more after the
  // first sending, two more at the end.
  const sentBefore = (await history()).length
  const VM = await open({ ecommid: 'thanks' })
  VM.recipients.chosen = { contacts: reachable(2), segments: [] }
  await loseConnection(() => sendSoon(VM))
  vi.setSystemTime(Date.now() + 60_000)
  expect(await history()).toHaveLength(sentBefore + 1)

  VM.recipients.chosen = { contacts: reachable(3), segments: [] }
  // The first sending to two people is found in the history, so this press sends nothing and
  // returns the earlier wish as `sent`. Those two leave the selection, and only the third person
  // remains for the next press.
  void sendSoon(VM)
  await expectAlert(texts().schedule.feedback.insert.success_sendNow)
  expect(VM.recipients.ids.contacts).toEqual([reachable(3)[2]!.id])
  await loseConnection(() => sendSoon(VM))
  vi.setSystemTime(Date.now() + 60_000)
  // The selection is the same as in the try before, which did go out. Nobody is left to send to,
  // so the page is left, and the history must not grow a third time.
  void sendSoon(VM)
  await expectAlert(texts().schedule.feedback.insert.success_sendNow)
  vi.useRealTimers()
  expect(router.currentRoute.value.name).toBe(DASHBOARD)
  expect(await history()).toHaveLength(sentBefore + 2)
})

test('a user who comes back after a lost answer sees the e-mail that is scheduled or sent, and doesn’t send it twice', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const VM = await open({ ecommid: 'thanks' })
  VM.recipients.chosen = { contacts: reachable(1), segments: [] }
  await loseConnection(VM.schedule)
  VM.settle()
  // Uses `start`, since this visit doesn't stay on an empty page: it reports the earlier success
  // and moves on to the e-mail that is waiting, whose ids are then in the route.
  start({ ecommid: 'thanks' })
  await expectAlert(texts().schedule.feedback.insert.success)
  const [{ ecommid, scheduleid }] = (await waiting('thanks')) as [QueuedMessage]
  await vi.waitFor(() => expect(routeParams()).toMatchObject({ message: { ecommid, scheduleid } }))

  const other = await open({ ecommid: 'thanks' })
  other.recipients.chosen = { contacts: reachable(2), segments: [] }
  await loseConnection(() => sendSoon(other))
  other.settle()
  vi.setSystemTime(Date.now() + 60_000)
  // Awaited only after the alert, so that the alert can be closed while the page is still loading.
  // The selection must then be empty, or the same person could be sent the e-mail again.
  const next = open({ ecommid: 'thanks' })
  await expectAlert(texts().schedule.feedback.insert.success_sendNow)
  expect((await next).recipients.isEmpty).toBe(true)
  vi.useRealTimers()
})

test.each<[string, string, (VM: Page) => Promise<unknown>, () => string, string]>([
  ['sent', 'thanks', VM => sendSoon(VM), () => texts().schedule.feedback.insert.success_sendNow, DASHBOARD],
  ['scheduled', 'thanks', VM => VM.schedule(), () => texts().schedule.feedback.insert.success, PAGE],
  ['changed', 'fraud', VM => VM.schedule(), () => texts().schedule.feedback.update.success, PAGE],
  [
    'cancelled',
    'fraud',
    VM => confirmed(VM.cancelScheduledMessage),
    () => texts().schedule.feedback.update.cancel,
    DASHBOARD,
  ],
])('an e-mail that was %s just before a reload isn’t offered as unsaved', async (_, ecommid, act, text, next) => {
  vi.useFakeTimers({ toFake: ['Date'] })
  // 'thanks' has nothing waiting, so the page opens for a new e-mail; 'fraud' has a schedule,
  // which is changed or cancelled. The same start is repeated after the reload, as an address in
  // the browser would be.
  const [planned] = await waiting(ecommid)
  const VM = await open(planned ?? { ecommid })
  VM.recipients.chosen = { contacts: reachable(1), segments: [] }
  await loseConnection(() => act(VM))
  expect(router.currentRoute.value.name).toBe('elsewhere')
  vi.setSystemTime(Date.now() + 60_000)
  start(planned ?? { ecommid })
  await expectAlert(text())
  await vi.waitFor(() => expect(router.currentRoute.value.name).toBe(next))
  vi.useRealTimers()
  // Only an e-mail that is still waiting leads back to its own page, where the saved recipients
  // must show without counting as unsaved.
  if (next === DASHBOARD) return
  const again = await open(routeParams().message as ToSend)
  expect([again.isUnsaved(), again.recipients.ids.contacts]).toEqual([false, [reachable(1)[0]!.id]])
})

test('unsaved words, recipients and time outlive a reload, until the e-mail is scheduled', async () => {
  const VM = await open({ ecommid: 'welcome' })
  VM.recipients.chosen = { contacts: reachable(2), segments: [] }
  VM.changeDelivery({ day: scheduledDayText(inDays(3)) })
  const editor = CustomizationCtrl(VM.email.value!)
  editor.subject.value = 'A word from Maya'
  expect(await editor.save()).toBe(true)
  // Drops what saving has popped up, as `expectAlert` further down accepts a single popup only.
  popups.length = 0
  editor.words.editSalutation = 'Dear'
  // Vue runs watchers after the current step by default, so words that were just typed need a tick
  // before they can be kept for the reload. The subject was saved, the salutation only typed; both
  // have to come back.
  await nextTick()

  const { customizationid, subject } = VM.email.value!
  const again = await open({ ecommid: 'welcome' })
  expect(again.email.value).toMatchObject({ customizationid, subject })
  expect([again.recipients.ids, again.deliverOn.value]).toEqual([VM.recipients.ids, VM.deliverOn.value])
  expect(again.isUnsaved()).toBe(true)
  expect(CustomizationCtrl(again.email.value!).words.editSalutation).toBe('Dear')

  void again.schedule()
  await expectAlert(texts().schedule.feedback.insert.success)
  const next = await open({ ecommid: 'welcome' })
  expect([next.email.value!.customizationid, next.recipients.isEmpty, next.isUnsaved()]).toEqual(['', true, false])
})

test('new words of a scheduled e-mail count only once it is saved with them', async () => {
  const { ecommid, scheduleid } = (await waiting('retirement'))[0]!
  const plannedSubject = async () => (await getScheduled(scheduleid))!.customization!.subject
  const before = await plannedSubject()
  // Opens the planned e-mail anew, saves a subject in its editor and returns the page without
  // scheduling. It expects to start without unsaved changes, so an earlier unsaved version has to
  // be settled first.
  async function write(subject: string) {
    const VM = await open({ ecommid, scheduleid })
    expect(VM.isUnsaved()).toBe(false)
    const editor = CustomizationCtrl(VM.email.value!)
    editor.subject.value = subject
    await editor.save()
    await expectAlert(texts().previewModal.confirmAlert.success.next)
    return VM
  }
  expect((await write('Four steps')).isUnsaved()).toBe(true)
  const reloaded = await open({ ecommid, scheduleid })
  expect(reloaded.isUnsaved()).toBe(true)
  reloaded.settle()
  expect(await plannedSubject()).toBe(before)

  void (await write('Five steps')).schedule()
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  expect(await plannedSubject()).toBe('Five steps')
})

/** Answers the question whether the user's version replaces the one of another page. */
async function decide(answer: 'Cancel' | 'Replace') {
  await vi.waitFor(() => expect(popups[0]?.title).toBe(texts().changedElsewhere.title))
  // Finds the button by its visible label, so it depends on the language in which the tests run.
  popups[0]!.tap(popups[0]!.buttons.find(({ text }) => text === answer)!)
}

test('the user decides whether their e-mail replaces one that was changed on another page', async () => {
  const { ecommid, scheduleid } = (await waiting('fraud'))[0]!
  const recipientsNow = async () => (await getScheduled(scheduleid))!.schedule.contacts
  // Both pages load the plan before it is changed, so both know an outdated version. They differ
  // in that only the second gets a choice of its own, which is what makes a question necessary
  // instead of a plain notice.
  const untouched = await open({ ecommid, scheduleid })
  const VM = await open({ ecommid, scheduleid })
  const [mine, theirs] = reachable(2)
  const wish = { ecommid, scheduleid, customizationid: '', isEdit: false, active: true, sendNow: false }
  // Goes straight to the server's data, past both pages, so neither has noted this version as its
  // own.
  await scheduleMessage({ ...wish, contacts: [theirs!.id], segments: [], deliverOn: inDays(4) })
  VM.recipients.chosen = { contacts: [mine!], segments: [] }

  void VM.schedule()
  await decide('Cancel')
  expect([await recipientsNow(), VM.recipients.chosen.contacts]).toEqual([[theirs!.id], [mine!]])

  // A page without changes has no version to choose.
  void untouched.schedule()
  await expectAlert(texts().changedElsewhere.changed)

  // After a reload, the user sees their version, and is asked again.
  const again = await open({ ecommid, scheduleid })
  expect(again.recipients.ids.contacts).toEqual([mine!.id])
  void again.schedule()
  await decide('Replace')
  await expectAlert(texts().schedule.feedback.update.success)
  expect(await recipientsNow()).toEqual([mine!.id])
})

const cancelElsewhere = async ({ ecommid, scheduleid }: QueuedMessage) => {
  const { schedule } = (await getScheduled(scheduleid))!
  const wish = { ecommid, scheduleid, customizationid: '', isEdit: false, active: false, sendNow: false }
  // `active` and `deliverOn` have to follow the spread, which would otherwise bring back the
  // values of the plan: the e-mail would stay active, and the time would be text instead of a
  // `Date`.
  await scheduleMessage({ ...wish, ...schedule, active: false, deliverOn: new Date(schedule.deliverOn) })
}

/** Presses a button and says yes to its question. */
async function confirmed(act: () => Promise<unknown>) {
  const done = act()
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  popups[0]!.close(true)
  await done
}
/**
 * Used further up as well, which works because types don't depend on the order of declarations.
 */
type Page = Awaited<ReturnType<typeof open>>

test.each<[string, string, (VM: Page, row: QueuedMessage) => unknown]>([
  ['saved', 'canceled', VM => void VM.schedule()],
  ['cancelled', 'canceled', VM => confirmed(VM.cancelScheduledMessage)],
  ['saved', 'sent', VM => void VM.schedule()],
  ['cancelled', 'sent', VM => confirmed(VM.cancelScheduledMessage)],
  ['opened', 'sent', (_, row) => void start(row)],
])('an e-mail can’t be %s once it was %s elsewhere, and the user hears of it', async (_, state, act) => {
  const [row] = await waiting('fraud')
  const VM = await open(row!)
  // 500 hours are almost 21 days; the test counts on the planned e-mail having gone out by then.
  if (state === 'sent') await fetch('/sample/later?hours=500')
  else await cancelElsewhere(row!)
  // The rows with `void` come back at once, and the alert below does the waiting. Those with
  // `confirmed` first have to get past the question whether to cancel.
  await act(VM, row!)
  const { gone, out } = texts().changedElsewhere
  await expectAlert(state === 'sent' ? out : gone)
  expect(router.currentRoute.value.name).toBe(state === 'sent' ? HISTORY : DASHBOARD)
})

test.each(['sent', 'cancelled'])(
  'what is written for an e-mail that is %s meanwhile opens as a new one',
  async state => {
    const [row] = await waiting('fraud')
    // Read before the e-mail is sent or cancelled, to compare with what the new one takes over.
    const { contacts, segments } = (await getScheduled(row!.scheduleid))!.schedule
    const VM = await open(row!)
    const editor = CustomizationCtrl(VM.email.value!)
    editor.subject.value = 'A better subject'
    await editor.save()
    popups.length = 0
    editor.words.editSalutation = 'Dear'
    await nextTick()
    if (state === 'sent') await fetch('/sample/later?hours=500')
    else await cancelElsewhere(row!)
    void VM.schedule()
    const { asNew, gone, out } = texts().changedElsewhere
    await expectAlert(`${state === 'sent' ? out : gone} ${asNew}`)

    const next = await open(routeParams().message as ToSend)
    expect(CustomizationCtrl(next.email.value!)).toMatchObject({ words: { editSalutation: 'Dear' } })
    expect([next.email.value!.subject, next.recipients.ids]).toEqual(['A better subject', { contacts, segments }])
    expect(next.deliverOn.value > new Date()).toBe(true)
    void next.schedule()
    await expectAlert(texts().schedule.feedback.insert.cspReview)
    const [added] = await waiting('fraud')
    // A different id shows that a new schedule was added and the old one wasn't revived.
    expect([added!.subject, added!.scheduleid === row!.scheduleid]).toEqual(['A better subject', false])
  },
)

test('a time that has passed makes room for a new proposal', async () => {
  await signInAs('member', 10 * 86_400_000)
  await loadSettings()
  vi.useFakeTimers({ toFake: ['Date'] })
  const VM = await open({ ecommid: 'thanks' })
  VM.recipients.chosen = { contacts: reachable(1), segments: [] }
  // Chooses tomorrow and then moves the clock two days on, so the chosen time lies about a day
  // back. `Date` stands still in between, which is why `defaultDelivery()` can be compared
  // exactly.
  const pass = () => {
    VM.changeDelivery({ day: scheduledDayText(inDays(1)) })
    vi.setSystemTime(inDays(2))
  }
  pass()
  void VM.schedule()
  await expectAlert(texts().schedule.feedback.passedCurrentDate)
  await vi.waitFor(() => expect(VM.deliverOn.value).toEqual(defaultDelivery()))

  // This time the time passes without a press of the button. After the reload, only the time is
  // replaced; the recipients stay.
  pass()
  const again = await open({ ecommid: 'thanks' })
  expect([again.deliverOn.value, again.recipients.ids]).toEqual([defaultDelivery(), VM.recipients.ids])
  vi.useRealTimers()
})

test('an e-mail isn’t sent before the user knows who of its recipients was deleted meanwhile', async () => {
  const VM = await open({ ecommid: 'thanks' })
  const [gone, other] = reachable(2)
  VM.recipients.chosen = { contacts: [gone!, other!], segments: [] }
  // Deletes the contact behind the back of the page, which still has both people chosen. The press
  // then corrects the selection and sends nothing, so the user has to press again.
  await archiveContact(gone!)
  void VM.schedule()
  await expectAlert(texts().changedElsewhere.recipients)
  expect([VM.recipients.ids.contacts, await waiting('thanks')]).toEqual([[other!.id], []])
})

test('a sent e-mail is sent again to its lists, at another time', async () => {
  const sent = (await sentMessages({ page: 1 }))!.result!.find(({ isOneTime, createdBy }) => isOneTime && createdBy)!
  const { scheduleid, ecommid } = (await sentMessageStats(sent.id))!
  // The id belongs to an e-mail that has gone out, so it serves as a source only: lists are taken
  // over, the time is proposed anew, and the schedule that results gets another id.
  const VM = await open({ scheduleid, ecommid: ecommid!, isDuplicateHistory: true })
  expect(VM.recipients.ids.segments).toEqual((await getScheduled(scheduleid!))!.schedule.segments)
  expect(VM.deliverOn.value > new Date()).toBe(true)
  void VM.schedule()
  await expectAlert(texts().schedule.feedback.update.success)
  expect((await waiting(ecommid!)).map(row => row.scheduleid)).not.toContain(scheduleid)
})

test('a subscription stays on the page when the request fails, and leaves it once it is saved', async () => {
  const VM = ECommunicationSubscribeCtrl('monday-thought')
  await loaded(VM)
  VM.recipients.chosen = { contacts: [], segments: (await getSegments())!.result!.slice(0, 2) }
  const { ids } = VM.recipients
  // Without a condition, every request fails. The selection has to survive this, and the page must
  // not be left.
  disconnect()
  await VM.save()
  expect([VM.recipients.ids, router.currentRoute.value.name]).toEqual([ids, 'elsewhere'])

  reconnect()
  void VM.save()
  await expectAlert(texts().subscribe.feedback.insert.success)
  expect((await getSubscription('monday-thought'))!.subscription).toEqual({ ...ids, active: true })
  expect(router.currentRoute.value.name).toBe(DASHBOARD)

  const again = ECommunicationSubscribeCtrl('monday-thought')
  await loaded(again)
  again.recipients.chosen = { contacts: [], segments: [] }
  void again.save()
  await vi.waitFor(() => expect(popups[0]?.title).toBe(texts().dateLabel.nobody))
  again.active.value = false
  void again.save()
  // The question about having no recipients is still open, so the newest popup is the last one,
  // not the first.
  await vi.waitFor(() => expect(popups.at(-1)?.title).toBe(texts().dateLabel.paused))
})

test('a subscription that was saved just before a reload isn’t offered as unsaved', async () => {
  const openSeries = async () => {
    page.stop()
    page = effectScope()
    const VM = page.run(() => ECommunicationSubscribeCtrl('monday-thought'))!
    await loaded(VM)
    return VM
  }
  const VM = await openSeries()
  VM.recipients.chosen = { contacts: reachable(1), segments: [] }
  // Everything is cut off once the save has arrived, so the page can't find out that it worked and
  // still counts its choice as unsaved. The next visit has to clear this up with the server.
  loseAnswers(path => {
    const isSaved = path.endsWith('/subscribe/upsert')
    if (isSaved) disconnect()
    return isSaved
  })
  await VM.save()
  expect(VM.isUnsaved()).toBe(true)
  reconnect()
  const again = openSeries()
  await expectAlert(texts().subscribe.feedback.update.success)
  expect([(await again).isUnsaved(), (await again).recipients.ids]).toEqual([false, VM.recipients.ids])
})
