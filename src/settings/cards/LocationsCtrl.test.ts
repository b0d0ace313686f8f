/*
 * Checks the location controller against the test server. The first test adds and removes places
 * and compares what is stored after the steps, including the question that guards the last place.
 * The second follows the firstTime flag from a record with places through an emptied one, and then
 * the way to the page with the leads.
 */
import { expect, test, vi } from 'vitest'
import { getLeads2 } from '@/prospects/LeadsService'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { routerWith } from '@/session/testing'
import { loadSettings, updateSettings } from '@/session/UserData'
import { findLocations, locationText } from '@/ui/fields/locations'
import { disconnect, reconnect, signInAs } from '@server/testing'
import { LocationsCtrl } from './LocationsCtrl'

test('up to three places are found and kept; removing the last one asks first', async () => {
  await signInAs('listview')
  await loadSettings()
  await setInitLang()
  await allTexts()
  const VM = LocationsCtrl()
  const stored = async () => (await loadSettings())!.locations!.map(({ _id }) => locationText(_id))

  expect([await findLocations('po'), await findLocations('nowhere')]).toEqual([undefined, []])
  const [oregon, maine] = (await findLocations('port'))!
  const [boston] = (await findLocations('Boston'))!
  // Oregon is chosen twice. The second time its old entry is taken out and a new one appended, so
  // the order turns from OR, ME into ME, OR and the count stays at 2.
  for (const place of [oregon!, maine!, oregon!]) await VM.onItemSelectedLocProspect(place)
  expect([VM.isFull.value, await stored()]).toEqual([
    false,
    ['Portland, ME, UNITED STATES', 'Portland, OR, UNITED STATES'],
  ])
  await VM.onItemSelectedLocProspect(boston!)
  expect(VM.isFull.value).toBe(true)

  await VM.deleteLocProspect(oregon!)
  await VM.deleteLocProspect(maine!)
  expect(popups).toHaveLength(0)
  // Declining comes first, so that the place is still there for the round that accepts.
  for (const [sure, left] of [
    [false, 1],
    [true, 0],
  ] as const) {
    // Not awaited yet: the removal waits for the answer that is given by closing the popup below.
    const removal = VM.deleteLocProspect(boston!)
    await vi.waitFor(() => expect(popups).toHaveLength(1))
    popups[0]!.close(sure)
    await removal
    expect(await stored()).toHaveLength(left)
  }
})

test('whenever there is a first place, the server looks for leads near it before the new leads open', async () => {
  await signInAs('member')
  await loadSettings()
  const router = routerWith('main.prospects.prospects')
  const VM = LocationsCtrl()
  expect(VM.firstTime.value).toBe(false)
  // The list must have been empty once for the flag to turn on; adding Denver afterwards mustn't
  // turn it off.
  await updateSettings('deleteLocation', record => (record.locations = []))
  await VM.onItemSelectedLocProspect((await findLocations('Denver'))![0]!)
  expect(VM.firstTime.value).toBe(true)

  // While this path is cut off, the user stays where they are, and the same call works after
  // reconnecting.
  disconnect(path => path === '/addleads')
  await VM.doneLocProspect()
  expect(router.currentRoute.value.name).toBeUndefined()
  reconnect()
  await VM.doneLocProspect()
  expect(router.currentRoute.value.name).toBe('main.prospects.prospects')
  expect((await getLeads2(true))!.some(({ city }) => city === 'Denver')).toBe(true)
})
