import { expect, test, vi } from 'vitest'
import { loadSettings } from '@/session/UserData'
import { disconnect, reconnect, signInAs } from '@server/testing'
import { useContacts } from './useContacts'
import { useRecipients } from './useRecipients'
import { useTicks } from './useTicks'

test('everybody whom a search finds is ticked at once, and stays so when another search hides them', async () => {
  await signInAs('member')
  const contacts = useContacts()
  const ticks = useTicks()
  await contacts.load()
  expect(contacts.entries.value).toHaveLength(30)

  contacts.term.value = 'clients.example'
  await vi.waitFor(() => expect(contacts.total.value).toBe(74))
  ticks.add((await contacts.everybody())!)
  expect(ticks.all.value).toHaveLength(74)

  // Whoever doesn't wait for a search means it all the same.
  contacts.term.value = 'anouk'
  expect(await contacts.everybody()).toHaveLength(2)

  contacts.term.value = 'nobody at all'
  await vi.waitFor(() => expect(contacts.entries.value).toEqual([]))
  expect(ticks.all.value).toHaveLength(74)
})

test('saved recipients that could not be read are not taken for none', async () => {
  await signInAs('member')
  await loadSettings()
  const recipients = useRecipients()
  disconnect(path => path.endsWith('/contacts/ids'))
  await recipients.load({ contacts: [2, 3], segments: [1002] })
  expect(recipients.phase.value).toBe('failed')

  reconnect()
  await recipients.again()
  expect(recipients.phase.value).toBe('ready')
  expect(recipients.ids.value).toEqual({ contacts: [2, 3], segments: [1002] })
})
