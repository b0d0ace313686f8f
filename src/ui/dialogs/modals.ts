import { markRaw, shallowReactive, type Component } from 'vue'

export interface OpenModal {
  id: number
  component: Component
  props: Record<string, unknown>
  close(result?: unknown): void
}

/** The modals on the page, the uppermost last. */
export const modals: OpenModal[] = shallowReactive([])

let lastId = 0

/**
 * Opens a component as a modal and answers its result, or undefined when it was dismissed. The component emits
 * `close`, with its result, when it is done.
 */
export function openModal<T>(component: Component, props: Record<string, unknown> = {}): Promise<T | undefined> {
  return new Promise(resolve => {
    const modal: OpenModal = {
      id: ++lastId,
      component: markRaw(component),
      props,
      close(result) {
        const place = modals.indexOf(modal)
        if (place >= 0) modals.splice(place, 1)
        resolve(result as T | undefined)
      },
    }
    modals.push(modal)
  })
}

/** Dismisses every modal, as a route change does. */
export const closeAllModals = () => [...modals].reverse().forEach(modal => modal.close())
