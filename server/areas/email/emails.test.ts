/*
 * Drives the client's e-mail functions through whole campaigns and checks what the user then finds
 * in the lists, the history and the mailbox. A test plans something, moves the clock with wait,
 * and reads the outcome through the same client functions. The helpers for scheduling, waiting
 * rows and history are shared, and each test starts with a fresh sign-in as the member. Several
 * tests depend on particular people and plans in the sample data.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as Email from '@/email/ECommunicationData'
import type { EmailContact, QueuedMessage } from '@/email/records'
import { post } from '@/session/http'
import { signInAs } from '../../testing'

const HOUR = 3_600_000
/**
 * Counts from the faked clock at the time of the call, so inHours(2) after wait(3) is five hours
 * after the start of the test.
 */
const inHours = (hours: number) => new Date(Date.now() + hours * HOUR)
/**
 * The usual request has no delivery time, so whoever sends it must add deliverOn. Two contacts and
 * one list make up its audience.
 */
const wish = {
  ecommid: 'fraud',
  customizationid: '',
  contacts: [2, 3],
  segments: [1002],
  active: true,
  sendNow: false,
  isEdit: false,
}

/** Signs in again, because the session ends in the meantime. */
async function wait(hours: number) {
  // The clock moves first, so that the new session begins at the later time. In the other order it
  // would already be hours old.
  vi.setSystemTime(inHours(hours))
  await signInAs('member')
}

/**
 * The ascending order puts a missed plan before a later one, which the test of the library's next
 * date relies on.
 */
const waiting = async () => (await Email.queuedMessages({ page: 1, sort: 'scheduledDelivery', dir: 'asc' }))!.messages!
const history = async () => (await Email.sentMessages({ page: 1 }))!.result!
const rowOf = async (scheduleid: string) => (await waiting()).find(row => row.scheduleid === scheduleid)

async function schedule(more: Partial<Email.ScheduleWish> = {}) {
  // The id of the new plan is found by comparing the waiting list before and after the request. It
  // is '' if no new row with an id has appeared.
  const before = (await waiting()).map(({ scheduleid }) => scheduleid)
  const answer = await Email.scheduleMessage({ ...wish, deliverOn: inHours(2), ...more })
  const added = (await waiting()).find(({ scheduleid }) => scheduleid && !before.includes(scheduleid))
  return { ...answer, scheduleid: added?.scheduleid ?? '' }
}

beforeEach(async () => {
  // Only Date is faked. Real timers keep running, so requests and promises can still finish while
  // the clock stands still.
  vi.useFakeTimers({ toFake: ['Date'] })
  await signInAs('member')
})
afterEach(() => void vi.useRealTimers())

test('a scheduled e-mail goes out on time, and the history shows what each recipient did', async () => {
  const { scheduleid } = await schedule()
  // One hour later the e-mail, due after two, must still be waiting.
  await wait(1)
  expect(await rowOf(scheduleid)).toMatchObject({ ecommid: 'fraud', reviewStatus: '' })

  // This makes 61 hours in all, 59 after delivery. People read within two days, so the counts
  // can't change any more.
  await wait(60)
  expect(await rowOf(scheduleid)).toBeUndefined()
  expect((await history()).find(({ id }) => id === scheduleid)).toMatchObject({ isOneTime: true, createdBy: 1 })
  const { stats, result } = (await Email.sentMessageStats(scheduleid))!
  // The totals must agree with the list of recipients from the same answer.
  expect(stats![0]!.sentCount).toBe(result!.length)
  expect(stats![0]!.openCount).toBe(result!.filter(({ openCount }) => openCount > 0).length)
  expect(result!.map(({ id }) => id)).toContain(3)
})

test('people who have opted out get no more e-mails, even if they are deleted and added again', async () => {
  const contacts = (await Email.getAllContacts({ sort: 'firstname', dir: 'asc' }, 100, ''))!.result!
  const recipients = async (id: string) => (await Email.sentMessageStats(id))!.result ?? []
  const before = (await Promise.all((await history()).map(({ id }) => recipients(id)))).flat()
  // The sample history must hold at least one recipient who opted out, or there is nobody to test
  // with.
  const [gone] = before.filter(({ unsubscribed }) => unsubscribed > 0)
  const { id, uuid, title, firstname, lastname, email } = gone!
  expect(contacts.find(contact => contact.id === id)).toMatchObject({ status: 0 })
  const { scheduleid } = await schedule({ contacts: [id, 2] })
  await wait(3)
  expect((await recipients(scheduleid)).map(({ id }) => id)).not.toContain(id)

  // The address in capitals checks that an opt-out is recognised whatever the case of the letters.
  const form = { title, firstname, lastname, email: email.toUpperCase(), segments: [], active: true }
  await Email.manageContact(form, { id, uuid })
  expect(await Email.getContact(id, uuid)).toMatchObject({ status: 0 })
  const file = new File([`First,Last,Email Address\n${firstname},${lastname},${email}`], 'clients.csv')
  // Both ways of adding a contact are tried, since each must find the earlier opt-out again.
  for (const addAgain of [
    () => Email.manageContact(form),
    () => Email.importContacts(file, { firstName: '0', lastName: '1', email: '2' }),
  ]) {
    // Whoever has this address is removed before each attempt, so the one row found afterwards is
    // the contact just added.
    await Email.archiveMultipleContacts((await Email.getContacts({ page: 1 }, email))!.result!.map(({ id }) => id))
    expect(await addAgain()).toMatchObject({ success: true })
    expect((await Email.getContacts({ page: 1 }, email))!.result).toMatchObject([{ status: 0 }])
  }
})

test('a customised e-mail to many people is reviewed first; if its time passes during the review, it waits for the user', async () => {
  // An empty customizationid makes the server create a new one, so the e-mails in this test don't
  // share their words or their review.
  const write = (value: string) =>
    Email.upsertMessageEdits({ customizationid: '', subject: '', collection: [{ key: '[editSalutation]', value }] })
  const send = async (value: string, hours: number) => {
    const { customizationid } = (await write(value))!
    return schedule({ ecommid: 'welcome', customizationid, deliverOn: inHours(hours) })
  }
  const fine = await send('Good morning', 2)
  const wrong = await send('Risk-free!', 2)
  // 0.005 hours are 18 seconds, so the delivery time passes while the review is still going on.
  const late = await send('In a hurry', 0.005)
  const { customizationid } = (await write('As soon as possible'))!
  const soon = await schedule({ ecommid: 'welcome', customizationid, sendNow: true })
  expect(fine.cspSubmission).toBe(true)

  // Six minutes are enough for the review, while the first two e-mails aren't due for almost two
  // hours. Only the late one is therefore held.
  await wait(0.1)
  const states = await Promise.all([fine, wrong, late].map(({ scheduleid }) => rowOf(scheduleid)))
  expect(states.map(row => [row?.reviewStatus, row?.holdForUserInput])).toEqual([
    ['approved', false],
    ['denied', false],
    ['approved', true],
  ])
  // An e-mail to be sent at once isn't held after its review: it has gone out although it was
  // reviewed like the others.
  expect((await history()).find(({ id }) => id === soon.scheduleid)).toMatchObject({ createdBy: 1 })
  // The spread of late brings its scheduleid, so the existing plan gets a new time instead of a
  // second plan being added. The words stay the same, and their approval still holds.
  await Email.scheduleMessage({
    ...wish,
    ecommid: 'welcome',
    ...late,
    customizationid: states[2]!.customizationid,
    deliverOn: inHours(1),
  })
  expect(await rowOf(late.scheduleid)).toMatchObject({ reviewStatus: 'approved', holdForUserInput: false })

  // A denied e-mail stays in the list, with its words, until the user removes it.
  await wait(3)
  expect(await rowOf(wrong.scheduleid)).toMatchObject({ customizationid: states[1]!.customizationid })
  // Removing the denied e-mail moves it from the waiting list to the history, where its
  // description tells why it wasn't sent.
  await Email.toggleDoNotDisplayState(wrong.scheduleid)
  expect((await history()).find(({ id }) => id === wrong.scheduleid)).toMatchObject({ description: 'cspDenied' })
})

test('a refused e-mail that is saved again is refused again, unless its words have changed', async () => {
  const find = async (id: string) => (await waiting()).find(({ ecommid }) => ecommid === id)!
  // The default for customizationid comes from the row, so leaving it out saves the same words
  // again, and passing an id replaces them.
  async function saveAgain({ ecommid, scheduleid, ...row }: QueuedMessage, customizationid = row.customizationid) {
    const { contacts, segments } = (await Email.getScheduled(scheduleid))!.schedule
    const deliverOn = inHours(2)
    await Email.scheduleMessage({ ...wish, ecommid, scheduleid, customizationid, contacts, segments, deliverOn })
  }
  await saveAgain(await find('outlook'))
  await saveAgain(await find('retirement'))
  // Saving clears the earlier refusal for the moment. It returns once the three hours have passed,
  // because the words are the same.
  expect(await find('outlook')).toMatchObject({ complianceResult: { disposition: '' } })
  expect(await find('retirement')).toMatchObject({ reviewStatus: 'initialized' })
  await wait(3)
  const refused = await find('outlook')
  expect(refused).toMatchObject({ complianceResult: { disposition: 'REJECTED' } })
  expect(await find('retirement')).toMatchObject({ reviewStatus: 'revisionPending' })

  const edits = { customizationid: '', subject: 'Calm words', collection: [] }
  await saveAgain(refused, (await Email.upsertMessageEdits(edits))!.customizationid)
  await wait(3)
  // The plan keeps its id when it is saved with new words, so the history can be searched for the
  // same one.
  expect((await history()).map(({ id }) => id)).toContain(refused.scheduleid)
})

test('an e-mail whose list has grown is reviewed when it is due', async () => {
  await Email.manageSegment({ name: 'Few', description: '', isPublished: true, members: [2, 3] })
  const list = (await Email.getSegments())!.result!.find(({ name }) => name === 'Few')!
  const edits = { customizationid: '', subject: 'To a few friends', collection: [] }
  const { customizationid } = (await Email.upsertMessageEdits(edits))!
  // With two members the list is small enough to need no review when the e-mail is scheduled,
  // hence the false below.
  const { cspSubmission, scheduleid } = await schedule({ customizationid, contacts: [], segments: [list.id] })
  const members = (await Email.getAllContacts({}, 100))!.result!.map(({ id }) => id)
  // The list grows to as many as 100 contacts after scheduling. The review can then only start at
  // the delivery time, so the approved e-mail is held for the user.
  await Email.manageSegment({ ...list, members }, list)
  await wait(3)
  expect([cspSubmission, await rowOf(scheduleid)]).toMatchObject([
    false,
    { reviewStatus: 'approved', holdForUserInput: true },
  ])
})

test('the mailbox shows each recipient’s e-mail, with the user’s own words', async () => {
  const collection = [{ key: '[editSalutation]', value: 'Ahoy' }]
  const { customizationid } = (await Email.upsertMessageEdits({
    customizationid: '',
    subject: 'A short note',
    collection,
  }))!
  await schedule({ ecommid: 'welcome', customizationid, contacts: [2], segments: [] })
  await wait(3)
  const mailbox = await (await fetch('/sample/mail')).text()
  // The e-mail has one recipient, so the first link after its subject leads to that person's copy.
  const [address] = mailbox.slice(mailbox.indexOf('A short note')).match(/\/sample\/mail\/[^"]+/)!
  const [{ firstname, lastname }] = (await Email.getContactsByIds([2]))!.result! as [EmailContact]
  expect(await (await fetch(address)).text()).toContain(`Ahoy ${firstname} ${lastname}`)
})

test('the signature has the details that the sender shows', async () => {
  const preview = async () => (await fetch('/e-communication/preview/welcome')).text()
  expect(await preview()).toContain('Harbour Street')
  // Only the named settings are sent; the second request below changes the team signature alone.
  await Email.setProfile({ addressShow: false, linkedinShow: true, linkedinLink: 'linkedin.example/maya' })
  const page = await preview()
  expect(page).toContain('linkedin.example/maya')
  expect(page).not.toContain('Harbour Street')
  await Email.setProfile({ useTeamSignature: true })
  expect(await preview()).toContain('harbour@northlight.example')
})

test('subscribers of a series get its next e-mail', async () => {
  await Email.subscribeMessage('monday-thought', { contacts: [4], segments: [] }, true)
  const next = (await waiting()).find(({ subscribableid }) => subscribableid === 'monday-thought')!
  // Waits until one hour after the planned issue: if it is 20 hours away, the wait is 21.
  await wait((Date.parse(next.scheduledDelivery) - Date.now()) / HOUR + 1)
  // The id in the history starts with the ecommid of the issue, which is how the sending is
  // recognised.
  const sent = (await history()).find(({ id }) => id.startsWith(next.ecommid))!
  expect((await Email.sentMessageStats(sent.id))!.result).toMatchObject([{ id: 4 }])
})

test('the library names the next date on which an e-mail goes out, and none that was missed or refused', async () => {
  const nextOf = async (ecommid: string) =>
    (await Email.getOneTimeCommunications({ page: 1, sort: 'lastUpdatedOn', dir: 'desc' }))!.result!.find(
      row => row.ecommid === ecommid,
    )!.scheduledDelivery
  const planned = (await waiting()).filter(({ ecommid }) => ecommid === 'year-end')
  // The sample data must hold two plans for this e-mail, the first of them already missed.
  const [missed, next] = planned.map(({ scheduledDelivery }) => scheduledDelivery)
  expect(Date.parse(missed!)).toBeLessThan(Date.now())
  expect([await nextOf('year-end'), await nextOf('markets-move')]).toEqual([next, ''])
})

test('a delegate needs the owner’s permission to write to the owner’s clients', async () => {
  await signInAs('delegate')
  await post('/acceptOwnersAccount', { oid: 'a-u-french', acceptBool: true })
  const contactsOf = async (oid: string) => (await fetch(`/e-communication/contacts?oid=${oid}`)).json()
  // One owner's contacts are open to the delegate. The other's stay closed, although an account
  // was accepted just before.
  expect(await contactsOf('u-owner')).toMatchObject({ total: 75 })
  expect(await contactsOf('u-french')).toMatchObject({ valid: false })
})
