/*
 * Checks the requests of `ECommunicationData` against the test server. The first table makes each
 * change twice: once while its path is disconnected, which must come to nothing, and once with its
 * answer lost, when the follow-up question to the server must find the change done. The second
 * table checks that search terms survive being part of an address.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { disconnect, loseAnswers, reconnect, signInAs } from '@server/testing'
import * as Data from './ECommunicationData'

const recipients = { contacts: [3], segments: [1002] }
const file = new File(['First,Last,Email Address\nAda,Byron,ada@clients.example'], 'clients.csv')
const columns = { firstName: '0', lastName: '1', email: '2' }

/**
 * Throws when no queued e-mail is denied, so a row that uses it can't pass without one.
 */
async function denied() {
  const { messages } = (await Data.queuedMessages({ page: 1 }))!
  return messages!.find(({ reviewStatus }) => reviewStatus === 'denied')!.scheduleid
}
const firstContacts = async () => (await Data.getContacts({ page: 1 }))!.result!

afterEach(() => void vi.useRealTimers())

test.each<[string, RegExp, () => Promise<unknown>]>([
  ['deleted contact', /archive$/, async () => Data.archiveContact((await firstContacts())[0]!)],
  ['group of deleted contacts', /archive$/, () => Data.archiveMultipleContacts([3, 9])],
  ['deleted list', /delete$/, () => Data.deleteSegment(1002)],
  ['file of contacts', /import$/, () => Data.importContacts(file, columns)],
  ['synchronisation', /contacts\/sync$/, Data.syncContacts],
  ['profile', /profile\/upsert$/, () => Data.setProfile({ web: 'harbour.example', showHints: false })],
  ['subscription', /subscribe\/upsert$/, () => Data.subscribeMessage('monday-thought', recipients, true)],
  ['bookmark', /bookmark\/toggle$/, () => Data.setOneTimeBookmark('thanks', true)],
  ['removed e-mail', /donotdisplay$/, async () => Data.toggleDoNotDisplayState(await denied())],
])('a %s counts as done after a lost answer only if the server has done it', async (_, path, change) => {
  // An import or synchronisation waits `JOB_APPEARS`, 3000 ms, before it looks for its job. The
  // clock jumps to the next timer by itself, so the test doesn't sit through that.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout'] }).setTimerTickMode('nextTimerAsync')
  await signInAs('member')
  disconnect(asked => path.test(asked))
  expect(await change()).toBeUndefined()
  reconnect()
  loseAnswers(asked => path.test(asked))
  expect(await change()).toEqual({ success: true })
})

// "%2E" goes out as "%252E", so decoding it once gives the typed text and not a dot.
test.each([
  ['.', 75],
  ['..', 0],
  ['%2E', 0],
  ['BENOIT P', 1],
])('the search for contacts takes "%s" as it is typed', async (term, total) => {
  await signInAs('member')
  expect(await Data.getContacts({ page: 1 }, term)).toMatchObject({ total })
})
