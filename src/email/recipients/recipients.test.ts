/*
 * Checks how recipients are searched, ticked, loaded and looked up, with a test server that can be
 * cut off and whose requests can be counted. The functions are called directly, except
 * `useReachesNobody`, which `openPage` mounts in a small app so that leaving the page can be
 * tested too.
 */
import { expect, test, vi } from 'vitest'
import { createApp, shallowRef } from 'vue'
import { loadSettings } from '@/session/UserData'
import { disconnect, reconnect, requests, signInAs } from '@server/testing'
import { deleteSegment, queuedMessages } from '../ECommunicationData'
import { plannedRecipients, useReachesNobody } from './planned'
import { useContacts } from './useContacts'
import { useRecipients } from './useRecipients'
import { useTicks } from './useTicks'

test('all contacts that a search finds are ticked at once, and stay ticked when another search hides them', async () => {
  await signInAs('member')
  const contacts = useContacts()
  const ticks = useTicks()
  await contacts.load()
  expect(contacts.entries.value).toHaveLength(30)

  contacts.term.value = 'clients.example'
  await vi.waitFor(() => expect(contacts.total.value).toBe(74))
  ticks.add((await contacts.loadAll())!)
  expect(ticks.all.value).toHaveLength(74)

  // The list doesn't show the result of this term yet.
  contacts.term.value = 'anouk'
  // Two, without waiting for the 250 ms of the debounce: `loadAll` loads the new term first.
  expect(await contacts.loadAll()).toHaveLength(2)

  contacts.term.value = 'nobody at all'
  await vi.waitFor(() => expect(contacts.entries.value).toEqual([]))
  expect(ticks.all.value).toHaveLength(74)
})

/** Opens a page, and returns what its setup returns. */
function openPage<T>(setup: () => T) {
  let page!: T
  const app = createApp({
    setup() {
      page = setup()
      return () => null
    },
  })
  // Mounting runs `setup` before it returns, so `page` is set by then.
  app.mount(document.createElement('div'))
  return { page, leave: () => app.unmount() }
}

test('a scheduled e-mail says when nobody gets it any more', async () => {
  await signInAs('member')
  const rows = (await queuedMessages({ page: 1 }))!.messages!
  const fraud = shallowRef(rows.find(({ ecommid }) => ecommid === 'fraud')!)
  const { page: answer } = openPage(() => useReachesNobody(() => fraud.value))
  const { segments } = (await plannedRecipients(fraud.value))!
  expect(answer.value).toBe(false)
  for (const id of segments) await deleteSegment(id)
  // The copy has the same content but is a new object: that makes the watcher ask again after the
  // lists were deleted.
  fraud.value = { ...fraud.value }
  await vi.waitFor(() => expect(answer.value).toBe(true))
})

test('a list of scheduled e-mails leaves room for other requests, and asks nothing more once the user has left', async () => {
  await signInAs('member')
  const rows = (await queuedMessages({ page: 1 }))!.messages!
  expect(rows.length).toBeGreaterThan(10)
  await fetch('/sample/line?seconds=0.1')
  // Counts only the request that begins a look-up, not those for contacts and lists.
  const asked = () => requests.filter(request => /message.(scheduled|subscription)/.test(request)).length
  const { leave } = openPage(() => rows.map(row => useReachesNobody(() => row)))
  // Each of the three queues waits for its current look-up, so the other rows haven't asked yet.
  await vi.waitFor(() => expect(asked()).toBe(3))
  leave()
  // Time for the queued look-ups to run: they find that they aren't wanted any more and ask
  // nothing.
  await new Promise(resolve => setTimeout(resolve, 200))
  expect(asked()).toBe(3)
})

test('saved recipients that can’t be loaded aren’t taken for an empty choice', async () => {
  await signInAs('member')
  await loadSettings()
  const recipients = useRecipients('series 1')
  disconnect(path => path.endsWith('/contacts/ids'))
  await recipients.load({ contacts: [2, 3], segments: [1002] })
  // Had this been ready with an empty choice, saving could replace the stored recipients by none.
  expect(recipients.phase.value).toBe('failed')

  reconnect()
  await recipients.again()
  expect(recipients.phase.value).toBe('ready')
  expect(recipients.ids.value).toEqual({ contacts: [2, 3], segments: [1002] })
})
