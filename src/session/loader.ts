import { reactive } from 'vue'
import { asAct } from './acts'

/** What covers the page while it is busy: the brand's view with a message, or a spinner. */
export const loader = reactive({ shown: false, brand: false, message: '' })

let showing: ReturnType<typeof setTimeout> | undefined

function show(brand: boolean, message: string, delay: number) {
  clearTimeout(showing)
  showing = setTimeout(() => Object.assign(loader, { shown: true, brand, message }), delay)
}

/** Covers the page with the brand's view. If it is shown already, its message stays. */
export function showLoader(message = '', delay = 0) {
  if (!loader.shown || !loader.brand) show(true, message, delay)
}

const SPINNER_DELAY = 20

export const showSpinner = (message = '', delay = SPINNER_DELAY) => show(false, message, delay)

/** How many calls of `coverPage` are running. */
let running = 0
export const isCovered = () => running > 0

export function hideLoader() {
  if (running) return
  clearTimeout(showing)
  loader.shown = false
}

/** Shows the spinner until the work is done, even if one of its steps calls `hideLoader`. */
export async function coverPage<T>(work: () => Promise<T>, message = ''): Promise<T> {
  running++
  showSpinner(message)
  try {
    return await work()
  } finally {
    running--
    hideLoader()
  }
}

/** Like `coverPage`, for what the user has started: they stay on the page and in the account until it is done. */
export const whileLoading = <T>(work: () => Promise<T>, message?: string) => asAct(coverPage(work, message))
