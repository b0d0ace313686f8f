import { computed, shallowRef } from 'vue'
import { apply, untouched, type Operation, type Size } from './picture'

/** The steps of somebody's work on a picture, to be undone and done again, and the picture that they make. */
export function useSteps(opened: () => Size) {
  const done = shallowRef<Operation[]>([])
  const undone = shallowRef<Operation[]>([])
  const picture = computed(() => done.value.reduce(apply, untouched(opened())))

  function act(operation: Operation) {
    done.value = [...done.value, operation]
    undone.value = []
  }

  function undo() {
    if (!done.value.length) return
    undone.value = [...undone.value, done.value.at(-1)!]
    done.value = done.value.slice(0, -1)
  }

  function redo() {
    if (!undone.value.length) return
    done.value = [...done.value, undone.value.at(-1)!]
    undone.value = undone.value.slice(0, -1)
  }

  return {
    picture,
    canUndo: computed(() => done.value.length > 0),
    canRedo: computed(() => undone.value.length > 0),
    act,
    undo,
    redo,
  }
}
