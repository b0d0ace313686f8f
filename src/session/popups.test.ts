/*
 * Runs the popup queue through its public functions and checks which titles are shown, in order
 * from bottom to top. The tests work on the one module-level `popups` list, so what a test opens
 * stays there until it is tapped or closed. Taps go to the first button of the topmost popup.
 */
import { expect, test } from 'vitest'
import { closeConfirmations, keepOpen, popups, showPopup, shownPopups, type PopupButton } from './popups'

const ok: PopupButton = { text: 'OK', value: 'ok' }
const ask = (title: string, buttons = [ok], more = {}) => showPopup({ title, buttons, ...more }).answer
const shown = () => shownPopups.value.map(({ title }) => title)
const tapTop = () => {
  const top = shownPopups.value.at(-1)!
  top.tap(top.buttons[0]!)
}

test('popups wait for their turn and answer with the tapped button', async () => {
  const answers = [ask('first'), ask('second')]
  expect(shown()).toEqual(['first'])
  tapTop()
  expect(shown()).toEqual(['second'])
  shownPopups.value[0]!.close()
  expect(await Promise.all(answers)).toEqual(['ok', undefined])
  expect(shown()).toEqual([])
})

test('a popup that waits can be taken back', () => {
  void ask('first')
  showPopup({ title: 'second', buttons: [ok] }).close()
  tapTop()
  expect(shown()).toEqual([])
})

test('popups opened from an open popup appear above it, before those that waited', () => {
  // `keepOpen` leaves the form open with `acting` set, so later popups still attach to it.
  const asks = { text: 'More', onTap: () => (void ask('at once'), keepOpen) } as const
  void ask('form', [asks])
  void ask('waiting')
  tapTop()
  expect(shown()).toEqual(['form', 'at once'])
  // It also gets the form as `over`, but "at once" is older and is shown first.
  void ask('refused by the server')
  tapTop()
  expect(shown()).toEqual(['form', 'refused by the server'])
  tapTop()
  shownPopups.value[0]!.close()
  expect(shown()).toEqual(['waiting'])
})

test('a popup opened from a closing one waits like any other', () => {
  // "next" starts above "question"; closing that passes on its empty `over`, so the older
  // "waiting" goes first.
  void ask('question', [{ text: 'Go', onTap: () => void ask('next') }])
  void ask('waiting')
  tapTop()
  expect(shown()).toEqual(['waiting'])
  tapTop()
  expect(shown()).toEqual(['next'])
})

test('an urgent popup appears above the others', () => {
  void ask('question')
  void ask('waiting')
  // Being urgent, it attaches to the topmost shown popup, "question", though no button was tapped.
  void ask('error', [ok], { urgent: true })
  expect(shown()).toEqual(['question', 'error'])
  tapTop()
  tapTop()
  expect(shown()).toEqual(['waiting'])
})

test('leaving a screen dismisses its questions, shown and waiting, and nothing else', async () => {
  const answer = ask('question')
  void ask('alert', [ok], { outlivesRoute: true })
  void ask('another question')
  closeConfirmations()
  expect(await answer).toBeUndefined()
  expect(popups.map(({ title }) => title)).toEqual(['alert'])
})
