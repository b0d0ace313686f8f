/*
 * Keeps track of the picked overlay and turns the user's changes into `put` and `remove` steps.
 * The overlays themselves live in the picture; only the picked id, the icon colour and a text not
 * yet begun are kept here. Adding an icon or removing an overlay is a finished step, while
 * `change` and `changeText` use `adjust`, so a series of them is undone together until the caller
 * settles it.
 */
import { computed, ref, shallowRef, type UnwrapNestedRefs } from 'vue'
import { newId, type Icon, type Movable, type Point, type TextOverlay } from '../model/picture'
import type { Steps } from '../model/steps'

export type OverlaysPart = UnwrapNestedRefs<ReturnType<typeof useOverlays>>

/** Adds icons and texts to the picture, and changes the picked one. */
export function useOverlays({ picture, act, adjust }: Steps) {
  const pickedId = ref<number>()
  // A text whose letters were all deleted stays in the picture but can't be picked. Typing again
  // replaces it, because `nextText` still has its id.
  const movable = computed(() =>
    picture.value.overlays.filter(
      (overlay): overlay is Movable => overlay.kind !== 'stroke' && (overlay.kind !== 'text' || !!overlay.text),
    ),
  )
  const picked = computed(() => movable.value.find(({ id }) => id === pickedId.value))

  const iconColour = ref('#000000')

  function addIcon(kind: Icon['kind']) {
    const { width, height } = picture.value
    const size = Math.round(Math.min(width, height) / 4)
    const icon: Icon = {
      kind,
      id: newId(),
      at: { x: width / 2, y: height / 2 },
      angle: 0,
      size,
      colour: iconColour.value,
    }
    act({ kind: 'put', overlay: icon })
    pickedId.value = icon.id
  }

  function colourIcon(colour: string) {
    iconColour.value = colour
    if (picked.value) change({ colour })
  }

  /** The text that the user may type next. Its first letter puts it on the picture. */
  const nextText = shallowRef<TextOverlay>()
  const editedText = computed(() => (picked.value?.kind === 'text' ? picked.value : nextText.value))

  function startText(at: Point = { x: 100, y: 100 }) {
    const { width, height } = picture.value
    const size = Math.min(120, Math.round(height / 3))
    // Starts no further right than the middle, so that at least half the width is left for the
    // lines. On a picture of 400 by 300, a press at (350, 290) gives size 100, the place (200,
    // 180) and `maxWidth` 200.
    const x = Math.min(at.x, width / 2)
    nextText.value = {
      kind: 'text',
      id: newId(),
      text: '',
      at: { x, y: Math.min(at.y, height - 1.2 * size) },
      angle: 0,
      size,
      colour: editedText.value?.colour ?? '#000000',
      bold: false,
      italic: false,
      underline: false,
      maxWidth: width - x,
      corner: { x: 0, y: 0 },
    }
    pickedId.value = nextText.value.id
  }

  function changeText(changes: Partial<TextOverlay>) {
    const overlay = { ...editedText.value!, ...changes }
    const isPicked = picked.value?.id === overlay.id
    // The text with this id is on the picture, but no longer picked: the user begins another one.
    if (!isPicked && movable.value.some(({ id }) => id === overlay.id)) overlay.id = newId()
    // Keeps the look for the next text, but not its letters.
    nextText.value = { ...overlay, text: '' }
    // Without letters, a new colour or style is only remembered and makes no step to undo.
    if (!isPicked && !overlay.text) return
    adjust({ kind: 'put', overlay })
    pickedId.value = overlay.id
  }

  const change = (changes: Partial<Movable>) =>
    adjust({ kind: 'put', overlay: { ...picked.value!, ...changes } as Movable })

  // Call it only with a picked overlay, or a step without effect is added. The id stays picked, so
  // undoing the removal also picks the overlay again.
  const remove = () => act({ kind: 'remove', id: pickedId.value! })

  return {
    movable,
    pickedId,
    picked,
    change,
    remove,
    iconColour,
    addIcon,
    colourIcon,
    editedText,
    startText,
    changeText,
  }
}
