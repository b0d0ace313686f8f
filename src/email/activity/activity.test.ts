/*
 * Checks the activity pages against a test server: the waiting e-mails with their calendar marks,
 * approvals and removal, and the sent ones with their statistics and copies. Each test starts
 * signed in, with texts and settings loaded. openWaiting and openSent load a list before they hand
 * back a view model, so a test can read entries at once. Questions to the user arrive in the
 * shared popups array, where the tests find and answer them.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { routeParams } from '@/session/navigation'
import { popups } from '@/session/popups'
import { routerWith } from '@/session/testing'
import { loadSettings } from '@/session/UserData'
import { disconnect, replaceAnswer, reconnect, signInAs } from '@server/testing'
import type { SentMessage } from '../records'
import { approvalsOf } from './approvals'
import { ECommunicationActivityHistoryCtrl } from './ECommunicationActivityHistoryCtrl'
import { ECommunicationActivityMessagesCtrl, keyOf } from './ECommunicationActivityMessagesCtrl'
import { formatEmailCount } from './formatEmailCount'
import { useStatistics } from './useStatistics'

// Signing in comes first, because the settings belong to the user. The texts must be there before
// a test compares them with langDoc.
beforeEach(async () => {
  await signInAs('member')
  await setInitLang()
  await allTexts()
  await loadSettings()
})

/**
 * Wraps the controller in reactive, so that refs such as activeDates and marks can be read without
 * `.value`.
 */
async function openWaiting() {
  const VM = reactive(ECommunicationActivityMessagesCtrl())
  await VM.list.load()
  return VM
}

test('the calendar marks each day with the kinds of e-mails that are due', async () => {
  const VM = await openWaiting()
  // Starts with an empty set for each active day. An e-mail on a day that activeDates lacks
  // therefore makes the loop below throw, which fails the test.
  const kinds = Object.fromEntries(VM.activeDates.map(day => [day, new Set<boolean>()]))
  for (const { scheduledDelivery, frequency } of VM.list.entries) {
    // The tests run in UTC.
    kinds[scheduledDelivery.slice(0, 10)]!.add(frequency === 'onetime')
  }
  // The set holds true for one-time e-mails and false for the others. Two members mean that both
  // kinds are due that day.
  const markOf = (all: Set<boolean>) =>
    all.size === 2 ? 'message-both' : all.has(true) ? 'message-onetime' : 'message-subscribe'
  // Comparing whole objects also catches a mark on a day without e-mails.
  expect(VM.marks).toEqual(Object.fromEntries(Object.entries(kinds).map(([day, all]) => [day, markOf(all)])))
  expect(new Set(Object.values(VM.marks))).toContain('message-onetime')
})

test('every scheduled e-mail shows its approvals', async () => {
  const VM = await openWaiting()
  const said = VM.list.entries.flatMap(approvalsOf).map(({ text }) => text)
  // Both sides are sorted, so the order of rows doesn't matter but the number of times a text
  // occurs does: "Approved" has to come up exactly three times.
  expect(said.sort()).toEqual(
    [
      ...['Approved', 'Approved', 'Approved', 'Approved - Reschedule Needed', 'Submitted', 'Revision Required'],
      ...['Pending Approval', 'Denied', 'Error occured.', 'Processing', 'Pending', 'Not Compliant'],
    ].sort(),
  )
})

test('a denied e-mail leaves the list, and comes back when the server refuses', async () => {
  const VM = await openWaiting()
  const all = [...VM.list.entries]
  const denied = all.find(({ reviewStatus }) => reviewStatus === 'denied')!
  // Starts the removal without awaiting it, since it can't end before the question is answered.
  // Then it says yes and waits for the rest.
  async function remove() {
    const removal = VM.doNotDisplaySchedule(denied)
    await vi.waitFor(() => expect(popups).toHaveLength(1))
    popups[0]!.close(true)
    await removal
  }
  // Just this path is cut off, so the list itself still loads. The row has to be back in its old
  // place, because the order is compared too.
  disconnect(path => path.endsWith('/donotdisplay'))
  await remove()
  expect(VM.list.entries).toEqual(all)

  reconnect()
  await remove()
  const others = all.filter(row => row !== denied)
  expect(VM.list.entries).toEqual(others)
  // A second, freshly loaded list shows that the server has stored the removal, not just the page.
  // Rows are compared by key here.
  expect((await openWaiting()).list.entries.map(keyOf)).toEqual(others.map(keyOf))
})

async function openSent(fits: (row: SentMessage) => boolean) {
  const VM = reactive(ECommunicationActivityHistoryCtrl())
  await VM.list.load()
  return useStatistics(VM.list.entries.find(fits)!)
}

// The first click on a column sorts upwards, a second click on the same column turns the order
// round, and another column starts upwards again. That is why the highest retryCount is expected
// at the end.
test('recipients are sorted by name and by bounces', async () => {
  const VM = await openSent(({ createdBy }) => createdBy > 0)
  await VM.again()
  const names = () => VM.recipients.map(({ fullName }) => fullName)
  const asTheyCame = names()
  VM.handleDataSort('fullName')
  const byName = names()
  expect(byName).toEqual([...asTheyCame].sort((a, b) => a.localeCompare(b)))
  VM.handleDataSort('fullName')
  expect(names()[0]).toBe(byName.at(-1))
  VM.handleDataSort('retryCount')
  expect(VM.recipients.at(-1)!.retryCount).toBeGreaterThan(0)
})

test('a sent e-mail is sent again as a copy; without statistics an alert says that it can’t be', async () => {
  const router = routerWith('main.eCommunication.schedule')
  const VM = await openSent(({ isOneTime, createdBy }) => isOneTime && createdBy > 0)
  await VM.duplicateEmail()
  expect(routeParams()).toMatchObject({
    message: { scheduleid: expect.any(String), ecommid: expect.any(String), isDuplicateHistory: true },
    referrer: [{ dest: 'main.eCommunication.activity.history' }],
  })

  const { fullPath } = router.currentRoute.value
  // An answer without an ecommid leaves nothing to copy, so the alert has to appear and the route
  // has to stay.
  const unknown = useStatistics({ id: 'gone' } as SentMessage)
  replaceAnswer('/e-communication/history/gone', '{}')
  // Not awaited: duplicateEmail hands back the alert's promise, and the test leaves the alert
  // open.
  void unknown.duplicateEmail()
  await vi.waitFor(() => expect(popups[0]?.body).toBe(langDoc.sharedTerms.msgSorry))
  expect(router.currentRoute.value.fullPath).toBe(fullPath)
})

// 999 is below the smallest step and stays whole. 1.45 has no exact binary form and lies just
// below, so it rounds down, while 1.25 is exact and rounds up. 999,950 gives "1000K" because the
// step is chosen before rounding.
test.each([
  [999, '999'],
  [1000, '1K'],
  [1250, '1.3K'],
  [1450, '1.4K'],
  [999_950, '1000K'],
  [2_500_000_000, '2.5B'],
])('%i is shortened to %s', (count, text) => expect(formatEmailCount(count)).toBe(text))
