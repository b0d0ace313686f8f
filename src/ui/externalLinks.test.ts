/*
 * Follows one user from the first question about outside pages to the point where it is no longer
 * asked.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { loadSettings } from '@/session/UserData'
import { signInAs } from '@server/testing'
import { loadExternalWin } from './externalLinks'

const page = 'https://harborpost.example/1'

beforeEach(async () => {
  await setInitLang()
  await signInAs('newcomer')
  await loadSettings()
})

test('asks before an outside page opens, until the user agrees once, and opens only web addresses', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  // Returns before the question, so there is no popup to answer.
  void loadExternalWin('javascript:alert(1)')
  expect(popups).toHaveLength(0)

  const answer = async (button: number) => {
    const opening = loadExternalWin(page)
    // The popup is there as soon as the call returns. Awaiting `opening` before the tap would
    // never end, since it waits for the answer.
    const [popup] = popups
    popup!.tap(popup!.buttons[button]!)
    await opening
  }
  await answer(0)
  expect(open).not.toHaveBeenCalled()
  await answer(1)
  expect(open).toHaveBeenCalledOnce()
  // The consent is saved without being awaited, so the settings are loaded again until it shows.
  await vi.waitFor(async () => expect((await loadSettings())?.disObj?.lW).toBe(true))
  await loadExternalWin(page)
  expect(open).toHaveBeenCalledTimes(2)
  expect(popups).toHaveLength(0)
})
