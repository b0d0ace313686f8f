import { expect, test, vi } from 'vitest'
import { shallowRef } from 'vue'
import { loadSettings } from '@/session/UserData'
import { disconnect, reconnect, signInAs } from '@server/testing'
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
  expect(await contacts.loadAll()).toHaveLength(2)

  contacts.term.value = 'nobody at all'
  await vi.waitFor(() => expect(contacts.entries.value).toEqual([]))
  expect(ticks.all.value).toHaveLength(74)
})

test('a scheduled e-mail says when nobody gets it any more', async () => {
  await signInAs('member')
  const rows = (await queuedMessages({ page: 1 }))!.messages!
  const fraud = shallowRef(rows.find(({ ecommid }) => ecommid === 'fraud')!)
  const answer = useReachesNobody(() => fraud.value)
  const { segments } = (await plannedRecipients(fraud.value))!
  expect(answer.value).toBe(false)
  for (const id of segments) await deleteSegment(id)
  fraud.value = { ...fraud.value }
  await vi.waitFor(() => expect(answer.value).toBe(true))
})

test('saved recipients that can’t be loaded aren’t taken for an empty choice', async () => {
  await signInAs('member')
  await loadSettings()
  const recipients = useRecipients('series 1')
  disconnect(path => path.endsWith('/contacts/ids'))
  await recipients.load({ contacts: [2, 3], segments: [1002] })
  expect(recipients.phase.value).toBe('failed')

  reconnect()
  await recipients.again()
  expect(recipients.phase.value).toBe('ready')
  expect(recipients.ids.value).toEqual({ contacts: [2, 3], segments: [1002] })
})
