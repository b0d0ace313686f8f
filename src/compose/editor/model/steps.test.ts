/*
 * Runs operations through `useSteps` on a 300 by 200 picture and checks the size and layout
 * computed from them. The first test follows one corner through turns and mirrors, where their
 * order matters. The second walks back and forth through the steps, with calls that find nothing
 * left to undo or redo.
 */
import { expect, test } from 'vitest'
import { place, type Operation } from './picture'
import { useSteps } from './steps'

const turn: Operation = { kind: 'turn', by: 90 }
const turnBack: Operation = { kind: 'turn', by: -90 }
const mirror: Operation = { kind: 'mirror', axis: 'x' }

/** Where the upper left corner of the opened file, 300 by 200, is after some steps. */
const cornerAfter = (...operations: Operation[]) => {
  const { picture, act } = useSteps(() => ({ width: 300, height: 200 }))
  operations.forEach(act)
  const { width, height, layout } = picture.value
  return [width, height, place(layout, { x: 0, y: 0 })]
}

test('turning and mirroring follow one another', () => {
  expect(cornerAfter(turn)).toEqual([200, 300, { x: 200, y: 0 }])
  expect(cornerAfter(turn, mirror)).toEqual([200, 300, { x: 0, y: 0 }])
  // The mirror puts the corner at (300, 0); the turn then takes (x, y) to (200 - y, x), which
  // gives (200, 300).
  expect(cornerAfter(mirror, turn)).toEqual([200, 300, { x: 200, y: 300 }])
  expect(cornerAfter(turn, { kind: 'mirror', axis: 'y' }, turnBack)).toEqual([300, 200, { x: 300, y: 0 }])
})

test('steps are undone and done again, until there is a new one', () => {
  const { picture, canUndo, canRedo, act, undo, redo } = useSteps(() => ({ width: 300, height: 200 }))
  act(turn)
  act(mirror)
  undo()
  expect([picture.value.layout, canRedo.value]).toEqual([[0, 1, -1, 0, 200, 0], true])
  undo()
  undo()
  expect([picture.value.width, canUndo.value]).toEqual([300, false])
  redo()
  expect(picture.value.width).toBe(200)
  act(turn)
  redo()
  expect([picture.value.width, canRedo.value]).toEqual([300, false])
})
