/*
 * Runs operations through `useSteps` and checks the resulting picture, so the matrices in `apply`
 * and the undo lists are tested together. The first tests follow one corner and the order of
 * steps; the later ones follow overlays and typing that is merged into one step.
 */
import { expect, test } from 'vitest'
import { transformPoint, type Icon, type Operation, type TextOverlay } from './picture'
import { useSteps } from './steps'

const turn: Operation = { kind: 'turn', by: 90 }
const turnBack: Operation = { kind: 'turn', by: -90 }
const mirror: Operation = { kind: 'mirror', axis: 'x' }

/** Where the upper left corner of the opened file, 300 by 200, is after some steps. */
const cornerAfter = (...operations: Operation[]) => {
  const { picture, act } = useSteps(() => ({ width: 300, height: 200 }))
  operations.forEach(act)
  const { width, height, transform } = picture.value
  return [width, height, transformPoint(transform, { x: 0, y: 0 })]
}

test('turning and mirroring can be combined', () => {
  expect(cornerAfter(turn)).toEqual([200, 300, { x: 200, y: 0 }])
  expect(cornerAfter(turn, mirror)).toEqual([200, 300, { x: 0, y: 0 }])
  // The order matters: mirroring takes the corner to (300, 0), and the turn then takes it to (200
  // − 0, 300).
  expect(cornerAfter(mirror, turn)).toEqual([200, 300, { x: 200, y: 300 }])
  // The corner goes from (200, 0) to (200, 300) and, turned back, to (300, 0). A vertical mirror
  // between two opposite turns equals a horizontal one.
  expect(cornerAfter(turn, { kind: 'mirror', axis: 'y' }, turnBack)).toEqual([300, 200, { x: 300, y: 0 }])
})

test('steps are undone and redone, until there is a new one', () => {
  const { picture, canUndo, canRedo, act, undo, redo } = useSteps(() => ({ width: 300, height: 200 }))
  act(turn)
  act(mirror)
  undo()
  expect([picture.value.transform, canRedo.value]).toEqual([[0, 1, -1, 0, 200, 0], true])
  undo()
  // There is nothing left to undo here, so this call must change nothing.
  undo()
  expect([picture.value.width, canUndo.value]).toEqual([300, false])
  redo()
  expect(picture.value.width).toBe(200)
  // A new step empties the redo list, so the `redo` below does nothing. Two turns give the width
  // 300 again.
  act(turn)
  redo()
  expect([picture.value.width, canRedo.value]).toEqual([300, false])
})

const arrow: Icon = { kind: 'arrow', id: 1, at: { x: 100, y: 50 }, angle: 0, size: 40, colour: '#000000' }
const greeting: TextOverlay = {
  ...arrow,
  kind: 'text',
  id: 2,
  text: 'Hello',
  bold: false,
  italic: false,
  underline: false,
  maxWidth: 200,
  corner: { x: 0, y: 0 },
}

test('overlays follow the picture, and texts stay readable', () => {
  const { picture, act } = useSteps(() => ({ width: 300, height: 200 }))
  act({ kind: 'put', overlay: arrow })
  act({ kind: 'put', overlay: greeting })
  // Both overlays go from (100, 50) to (50, 50) here, to (150, 50) when mirrored in the width of
  // 200, and to (100 − 50, 150) when turned.
  act({ kind: 'crop', zone: { x: 50, y: 0, width: 200, height: 100 } })
  act(mirror)
  act(turn)
  const [pointing, written] = picture.value.overlays as [Icon, TextOverlay]
  expect([picture.value.width, picture.value.height]).toEqual([100, 200])
  // Mirroring adds 180 to the arrow's angle and the turn adds 90. The text gets only the 90, and
  // its `corner` changes sides instead.
  expect([pointing.at, pointing.angle]).toEqual([{ x: 50, y: 150 }, 270])
  expect([written.at, written.angle, written.corner]).toEqual([{ x: 50, y: 150 }, 90, { x: 1, y: 0 }])
})

test('what is typed without a pause is undone at once', () => {
  const { picture, act, adjust, settle, undo, redo } = useSteps(() => ({ width: 300, height: 200 }))
  const type = (text: string) => adjust({ kind: 'put', overlay: { ...greeting, text } })
  const seen = () => picture.value.overlays.map(overlay => overlay.kind === 'text' && overlay.text)
  // A finished step before the typing: it must survive when the typing is undone.
  act({ kind: 'filter', filter: 'sepia' })
  type('H')
  type('Hi')
  settle()
  // After `settle` this is a step of its own, so the first `undo` brings back "Hi" and the second
  // removes the whole text.
  type('Hi!')
  undo()
  expect(seen()).toEqual(['Hi'])
  undo()
  expect([seen(), picture.value.filters]).toEqual([[], ['sepia']])
  redo()
  // The last step is now the restored "Hi", not the unfinished "Hi!", so "Ho" is added after it
  // instead of replacing it.
  type('Ho')
  expect(seen()).toEqual(['Ho'])
  undo()
  expect(seen()).toEqual(['Hi'])
})
