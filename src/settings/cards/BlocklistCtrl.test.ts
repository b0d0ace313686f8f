/*
 * Edits the limits of two blocked or limited sites and compares the toasts with the list that the
 * server returns afterwards. Each test starts from the same two sites, so results can be written
 * down as whole lists.
 */
import { beforeEach, expect, test } from 'vitest'
import { limitSite } from '@/articles/actions/blocklist'
import { allTexts, setInitLang } from '@/session/LangService'
import { loadSettings } from '@/session/UserData'
import { toasts } from '@/ui/messages/toasts'
import { disconnect, reconnect, signInAs } from '@server/testing'
import { BlocklistCtrl } from './BlocklistCtrl'

beforeEach(async () => {
  // Emptied in place because the list is shared by the tests in this file.
  toasts.length = 0
  await signInAs('member')
  await loadSettings()
  await setInitLang()
  await allTexts()
  await limitSite('first.example', 3)
  // The capital letter is on purpose: the search test types the name in lower case.
  await limitSite('Second.example', 0)
})

/**
 * Reads through a fresh load, so it shows what was saved and not just what the page holds.
 */
const stored = async () => (await loadSettings())?.blocklist?.map(({ domain, limit }) => `${domain} ${limit}`)

test.each([
  ['2.9', 2, ['Success']],
  ['7', 5, ['Limit Exceeded', 'Success']],
  ['0', 0, ['Success']],
  ['', 0, ['Success']],
  ['-3', 0, ['Success']],
])('“%s” typed as a limit becomes %i', async (typed, limit, told) => {
  // The first site starts at 3, so each of the typed values is a real change.
  const VM = BlocklistCtrl()
  await VM.updateBlockListItem(VM.filteredBlocklist.value[0]!, typed)
  expect(toasts.map(({ title }) => title)).toEqual(told)
  expect(await stored()).toEqual([`first.example ${limit}`, 'Second.example 0'])
})

test('of two limits that follow each other at once, the user is told the last one', async () => {
  const VM = BlocklistCtrl()
  const [site] = VM.filteredBlocklist.value
  // Both updates start before either is saved. The overtaken limit of 4 must not be announced,
  // which leaves a single toast.
  await Promise.all(['4', '2'].map(typed => VM.updateBlockListItem(site!, typed)))
  expect(toasts.map(({ message }) => message)).toEqual([expect.stringContaining('limit of 2')])
})

test('a site is found by its name, and stays until its removal is saved', async () => {
  const VM = BlocklistCtrl()
  VM.searchQuery.value = 'second'
  expect(VM.filteredBlocklist.value).toHaveLength(1)
  disconnect()
  await VM.removeBlockListItem(VM.filteredBlocklist.value[0]!)
  // The removal failed, so the site is still listed and the same call can be repeated once the
  // connection is back.
  expect(VM.filteredBlocklist.value).toHaveLength(1)
  reconnect()
  await VM.removeBlockListItem(VM.filteredBlocklist.value[0]!)
  expect(await stored()).toEqual(['first.example 3'])
})
