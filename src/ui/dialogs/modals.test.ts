/*
 * Checks how `openModal` settles: with the result given to `close`, or with undefined after
 * `closeAllModals` or a failed load. The tests share `modals`, so each has to leave it empty.
 */
import { expect, test, vi } from 'vitest'
import { defineComponent } from 'vue'
import { loader } from '@/session/loader'
import { root } from '@/session/root'
import { closeAllModals, modals, openModal } from './modals'

const Question = defineComponent({
  props: { about: String },
  emits: { close: (_yes?: boolean) => true },
  // `openModal` tells a component from a loader function by its `setup` or `render`.
  setup: () => {},
})

test('a modal answers its result, or undefined when the page is left', async () => {
  const answers = [openModal(Question, { about: 'this' }), openModal(async () => ({ default: Question }))]
  await vi.waitFor(() => expect(modals).toHaveLength(2))
  modals[0]!.close(true)
  // This one is still loading when `closeAllModals` runs, so it never enters `modals`; the changed
  // `closings` settles it.
  const late = openModal(() => Promise.resolve({ default: Question }))
  closeAllModals()
  expect([...(await Promise.all(answers)), await late, modals.length]).toEqual([true, undefined, undefined, 0])
})

test('when the code of a modal cannot be loaded, the page stays as it was and an error says why', async () => {
  expect(await openModal(() => Promise.reject<{ default: typeof Question }>(new Error('offline')))).toBeUndefined()
  expect([modals.length, loader.shown, root.errorObj]).toEqual([0, false, { message: 'noConnection' }])
})
