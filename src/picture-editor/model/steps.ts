import { computed, shallowRef } from 'vue'
import { apply, untouched, type Operation, type Size } from './picture'

export type Steps = ReturnType<typeof useSteps>

/** The steps of somebody's work on a picture, to be undone and done again, and the picture that they make. */
export function useSteps(opened: () => Size) {
  const done = shallowRef<Operation[]>([])
  const undone = shallowRef<Operation[]>([])
  const picture = computed(() => done.value.reduce(apply, untouched(opened())))
  let unsettled: Operation | undefined

  function act(operation: Operation) {
    settle()
    adjust(operation)
    settle()
  }

  /** A step that is still under way, as while one types or draws: the next one takes its place, until it is settled. */
  function adjust(operation: Operation) {
    const before = unsettled && done.value.at(-1) === unsettled ? done.value.slice(0, -1) : done.value
    done.value = [...before, operation]
    undone.value = []
    unsettled = operation
  }

  const settle = () => void (unsettled = undefined)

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
