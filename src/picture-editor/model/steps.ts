import { computed, shallowRef } from 'vue'
import { apply, newPicture, type Operation, type Size } from './picture'

export type Steps = ReturnType<typeof useSteps>

/** The steps that the user can undo and redo, and the picture that results from them. */
export function useSteps(photo: () => Size) {
  const done = shallowRef<Operation[]>([])
  const undone = shallowRef<Operation[]>([])
  const picture = computed(() => done.value.reduce(apply, newPicture(photo())))
  let unfinished: Operation | undefined

  function act(operation: Operation) {
    settle()
    adjust(operation)
    settle()
  }

  /** For a step that goes on, such as typing or drawing: the next call replaces it, until `settle` ends it. */
  function adjust(operation: Operation) {
    const before = unfinished && done.value.at(-1) === unfinished ? done.value.slice(0, -1) : done.value
    done.value = [...before, operation]
    undone.value = []
    unfinished = operation
  }

  const settle = () => void (unfinished = undefined)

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
    adjust,
    settle,
    undo,
    redo,
  }
}
