import { until } from '@vueuse/core'
import { computed, markRaw, shallowReactive, type AllowedComponentProps, type Component, type VNodeProps } from 'vue'
import { allTexts } from '@/session/LangService'
import { hideLoader, showSpinner } from '@/session/loader'
import { shownPopups } from '@/session/popups'
import { root } from '@/session/root'
import { ignoreSecondPress } from '../press'

export interface OpenModal {
  id: number
  component: Component
  props: object
  close(result?: unknown): void
}

type ModalComponent = abstract new (...args: never[]) => { $props: object }
type PropsOf<C extends ModalComponent> = InstanceType<C>['$props']
type Given<C extends ModalComponent> = Omit<PropsOf<C>, keyof VNodeProps | keyof AllowedComponentProps | 'onClose'>
type Result<C extends ModalComponent> =
  PropsOf<C> extends { onClose?: (...given: infer R) => unknown } ? R[0] : undefined

/** The modals on the page, the uppermost last. */
export const modals: OpenModal[] = shallowReactive([])

let lastId = 0

/** A popup waits for an answer that isn't what opens the modal. */
const isAsking = computed(() => shownPopups.value.some(({ acting }) => !acting))

/**
 * Opens a component, whose root is a `ModalFrame`, and answers its result, or undefined when it was dismissed. The
 * component emits `close`, with its result, when it is done. A heavy one comes as `() => import('./ShareTools.vue')`.
 */
export async function openModal<C extends ModalComponent>(
  source: C | (() => Promise<{ default: C }>),
  ...[props]: object extends Given<C> ? [props?: Given<C>] : [props: Given<C>]
): Promise<Result<C> | undefined> {
  const component =
    'setup' in source || 'render' in source ? source : await load(source as () => Promise<{ default: C }>)
  if (!component) return undefined
  // A question that came meanwhile would lie below, out of reach.
  if (isAsking.value) await until(isAsking).toBe(false)
  return new Promise(resolve => {
    const modal: OpenModal = {
      id: ++lastId,
      component: markRaw(component as Component),
      props: props ?? {},
      close(result) {
        const place = modals.indexOf(modal)
        if (place >= 0) modals.splice(place, 1)
        resolve(result as Result<C> | undefined)
      },
    }
    modals.push(modal)
  })
}

/** Fetches a modal's code and texts; until they are there the page takes no second tap. */
async function load<C>(source: () => Promise<{ default: C }>): Promise<C | undefined> {
  ignoreSecondPress()
  showSpinner('', 0)
  try {
    const [{ default: component }] = await Promise.all([source(), allTexts()])
    return component
  } catch {
    root.errorObj = { message: 'noConnection' }
  } finally {
    hideLoader()
  }
}

/** Dismisses every modal, as a route change does. */
export const closeAllModals = () => [...modals].reverse().forEach(modal => modal.close())
