import { until } from '@vueuse/core'
import { computed, markRaw, shallowReactive, type AllowedComponentProps, type Component, type VNodeProps } from 'vue'
import { allTexts } from '@/session/LangService'
import { hideLoader, showSpinner } from '@/session/loader'
import { explainLostCode } from '@/session/lostCode'
import { shownPopups } from '@/session/popups'
import { ignoreSecondPress } from '../press'

interface OpenModal {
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

/** The open modals, the top one last. */
export const modals: OpenModal[] = shallowReactive([])

let lastId = 0

/** How often all modals have been closed, as by a change of the page: that also dismisses those that are still loading. */
let closings = 0

/** A popup waits for an answer, and the modal wasn't opened by one of its buttons. */
const isAsking = computed(() => shownPopups.value.some(({ acting }) => !acting))

/**
 * Opens a component with a `ModalFrame` as its root. Answers the result that the component emits with `close`, or
 * undefined when it was dismissed. A large component is given as `() => import('./ShareTools.vue')`.
 */
export async function openModal<C extends ModalComponent>(
  source: C | (() => Promise<{ default: C }>),
  ...[props]: object extends Given<C> ? [props?: Given<C>] : [props: Given<C>]
): Promise<Result<C> | undefined> {
  const before = closings
  const component =
    'setup' in source || 'render' in source ? source : await load(source as () => Promise<{ default: C }>)
  if (!component) return undefined
  // The modal would cover a question that has come meanwhile.
  if (isAsking.value) await until(isAsking).toBe(false)
  if (closings !== before) return undefined
  return new Promise(resolve => {
    const modal: OpenModal = {
      id: ++lastId,
      component: markRaw(component as Component),
      props: props ?? {},
      close(result) {
        const index = modals.indexOf(modal)
        if (index >= 0) modals.splice(index, 1)
        resolve(result as Result<C> | undefined)
      },
    }
    modals.push(modal)
  })
}

/** Fetches a modal's code and texts. The page is blocked until they are there. */
async function load<C>(source: () => Promise<{ default: C }>): Promise<C | undefined> {
  ignoreSecondPress()
  showSpinner('', 0)
  try {
    const [{ default: component }] = await Promise.all([source(), allTexts()])
    return component
  } catch (error) {
    void explainLostCode(error)
  } finally {
    hideLoader()
  }
}

/** Before something opens by itself: the user may have opened something else meanwhile, and be writing there. */
export const allClosed = () => until(() => modals.length).toBe(0)

export function closeAllModals() {
  closings++
  for (const modal of [...modals].reverse()) modal.close()
}
