/*
 * Holds which thing is picked and sends changes to it as steps. `picked` is looked up in the
 * current picture each time, so it follows undo and redo and becomes undefined when its thing is
 * gone. Words pass through `begun` first and reach the picture with their first letter. From then
 * on `words` gives the picked ones, and `begun` only keeps their id and look.
 */
import { computed, ref, shallowRef, type UnwrapNestedRefs } from 'vue'
import { newId, type Icon, type Movable, type Point, type Words } from '../model/picture'
import type { Steps } from '../model/steps'

export type ThingsPart = UnwrapNestedRefs<ReturnType<typeof useThings>>

/** Puts icons and words on a picture, and changes the one that is picked. */
export function useThings({ picture, act, adjust }: Steps) {
  const pickedId = ref<number>()
  const movable = computed(() =>
    picture.value.things.filter(
      (thing): thing is Movable => thing.kind !== 'stroke' && (thing.kind !== 'words' || !!thing.text),
    ),
  )
  const picked = computed(() => movable.value.find(({ id }) => id === pickedId.value))

  const iconColour = ref('#000000')

  function addIcon(kind: Icon['kind']) {
    const { width, height } = picture.value
    // A quarter of the shorter side: on a picture of 800 by 600 the icon has size 150 and its
    // middle at (400, 300).
    const size = Math.round(Math.min(width, height) / 4)
    const icon: Icon = {
      kind,
      id: newId(),
      at: { x: width / 2, y: height / 2 },
      angle: 0,
      size,
      colour: iconColour.value,
    }
    act({ kind: 'put', thing: icon })
    pickedId.value = icon.id
  }

  function colourIcon(colour: string) {
    // Remembered even when nothing is picked, so that the next icon gets this colour.
    iconColour.value = colour
    if (picked.value) change({ colour })
  }

  /** Words that wait for their first letter: only then are they on the picture. */
  const begun = shallowRef<Words>()
  const words = computed(() => (picked.value?.kind === 'words' ? picked.value : begun.value))

  function beginWords(at: Point = { x: 100, y: 100 }) {
    const { width, height } = picture.value
    // A third of the height, but at most 120: a height of 240 gives 80, a height of 900 gives 120.
    const size = Math.min(120, Math.round(height / 3))
    const x = Math.min(at.x, width / 2)
    begun.value = {
      kind: 'words',
      id: newId(),
      text: '',
      at: { x, y: Math.min(at.y, height - 1.2 * size) },
      angle: 0,
      size,
      colour: words.value?.colour ?? '#000000',
      bold: false,
      italic: false,
      underline: false,
      room: width - x,
      corner: { x: 0, y: 0 },
    }
    // No thing on the picture has this id yet, so `picked` is undefined and `words` falls back to
    // `begun`.
    pickedId.value = begun.value.id
  }

  function changeWords(changes: Partial<Words>) {
    const thing = { ...words.value!, ...changes }
    // Must be known before the id may change below: words with a new id count as not picked, so
    // they need a letter to be put on the picture.
    const isPicked = picked.value?.id === thing.id
    // Those begun last are on the picture: these are others.
    if (!isPicked && movable.value.some(({ id }) => id === thing.id)) thing.id = newId()
    begun.value = { ...thing, text: '' }
    if (!isPicked && !thing.text) return
    adjust({ kind: 'put', thing })
    // Picks the words once they are on the picture, so the next letter changes them instead of
    // beginning others.
    pickedId.value = thing.id
  }

  // Needs a picked thing, since the changes are laid over it. Calls in a row replace each other as
  // one step until it is settled.
  const change = (changes: Partial<Movable>) =>
    adjust({ kind: 'put', thing: { ...picked.value!, ...changes } as Movable })

  const remove = () => act({ kind: 'remove', id: pickedId.value! })

  return { movable, pickedId, picked, iconColour, addIcon, colourIcon, words, beginWords, changeWords, change, remove }
}
