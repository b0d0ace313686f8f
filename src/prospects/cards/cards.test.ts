/*
 * Plays the user swiping through new leads, with the controller, the leads module and the test
 * server working together. A swipe starts saving, and `cardDestroyed` reports that the card has
 * left the screen. The two may end in either order, so most tests hold on to the decision and
 * await it after the card is gone.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { loadSettings } from '@/session/UserData'
import { disconnect, loseAnswers, reconnect, signInAs } from '@server/testing'
import { getLeads2, leadWith } from '../LeadsService'
import { LeadsNewCtrl } from './LeadsNewCtrl'

beforeEach(async () => {
  await signInAs('member')
  await loadSettings()
  await setInitLang()
  await allTexts()
})

async function openCards() {
  const VM = LeadsNewCtrl()
  // The controller starts loading when it is made, without anything to await.
  await vi.waitFor(() => expect(VM.cards.value).toHaveLength(10))
  const titles = () => VM.cards.value.map(({ title }) => title)
  return { ...VM, titles }
}

test('the number of remaining leads counts all new ones, not only the batch', async () => {
  const VM = await openCards()
  const all = VM.remaining.value
  expect(all).toBeGreaterThan(10)
  // The width is relative to the highest number seen, so a new batch doesn't set it back to 100%.
  // With 20 leads at first, 5 left would give 25%.
  for (let left = all; left > 0; left--) {
    expect([VM.remaining.value, VM.progWidth.value]).toEqual([left, `${Math.round((left / all) * 100)}%`])
    const lead = VM.cards.value[0]!
    VM.cardSwipedLeft(lead)
    await VM.cardDestroyed(lead)
  }
  expect([VM.cards.value, VM.list.phase.value]).toEqual([[], 'ready'])
})

test('a card comes back when its decision can’t be saved, also the last card of a batch', async () => {
  const VM = await openCards()
  const before = VM.titles()
  const [first, second] = VM.cards.value
  disconnect()
  // The first card is off the screen when the save fails, the second still moves.
  const lost = VM.cardSwipedLeft(first!)
  await VM.cardDestroyed(first!)
  await lost
  expect(VM.titles()).toEqual(before)
  await VM.cardSwipedRight(VM.cards.value[0]!)
  expect(VM.titles()).toEqual(before)
  // The same object, so the card that is still moving isn't replaced.
  expect(VM.cards.value[1]).toBe(second)

  // Leaves one card, so that its swipe ends the batch. Loading then waits for the decision, finds
  // the card back and fetches nothing.
  VM.cards.value.splice(1)
  const [last] = VM.cards.value
  VM.cardSwipedRight(last!)
  await VM.cardDestroyed(last!)
  expect([VM.titles(), VM.list.phase.value]).toEqual([[first!.title], 'ready'])
  reconnect()
  const again = VM.cards.value[0]!
  VM.cardSwipedLeft(again)
  await VM.cardDestroyed(again)
  expect(VM.titles().slice(0, 9)).toEqual(before.slice(1))
})

test.each(['cardSwipedLeft', 'cardSwipedRight'] as const)(
  'a card doesn’t come back when only the answer to its decision gets lost, and the user isn’t bothered: %s',
  async decide => {
    root.errorObj = null
    const VM = await openCards()
    const [lead] = VM.cards.value
    // The server makes the change, but its answer doesn't arrive. The save then looks in the list:
    // a passed lead must be missing, a kept one must have "A".
    loseAnswers(path => path === '/setlead')
    const decision = VM[decide](lead!)
    await VM.cardDestroyed(lead!)
    await decision
    expect([VM.titles().length, root.errorObj]).toEqual([9, null])
  },
)

// With "before", the list in memory is older than the decision on the phone; with "since", it
// already has it, while the card still shows the lead as new.
test.each([
  ['passed', 'D', 'cardSwipedRight', 'before'],
  ['passed', 'D', 'cardSwipedRight', 'since'],
  ['passed', 'D', 'cardSwipedLeft', 'before'],
  ['kept', 'A', 'cardSwipedLeft', 'before'],
  ['kept', 'A', 'cardSwipedLeft', 'since'],
  ['kept', 'A', 'cardSwipedRight', 'before'],
] as const)('a lead that was %s on the phone stays so: %s, %s, leads loaded %s', async (_, status, decide, loaded) => {
  const VM = await openCards()
  const [lead] = VM.cards.value
  await fetch(`/setlead?lid=${lead!.id}&status=${status}`)
  if (loaded === 'since') await getLeads2(true)
  const decision = VM[decide](lead!)
  await VM.cardDestroyed(lead!)
  await decision
  expect(VM.cards.value.map(({ id }) => id)).not.toContain(lead!.id)
  await getLeads2(true)
  expect(leadWith(lead!.id)?.status).toBe(status === 'A' ? 'A' : undefined)
  // A swipe that agrees with the phone counts as saved and needs no alert. Keeping a lead that was
  // passed there brings one popup.
  const isAsWanted = (status === 'A') === (decide === 'cardSwipedRight')
  expect(popups).toHaveLength(isAsWanted ? 0 : 1)
})
