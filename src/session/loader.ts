import { reactive } from 'vue'

/** What covers the page while it is busy: the brand's view with a message, or a ring. */
export const loader = reactive({ shown: false, brand: false, message: '' })

let showing: ReturnType<typeof setTimeout> | undefined

function show(brand: boolean, message: string, delay: number) {
  clearTimeout(showing)
  showing = setTimeout(() => Object.assign(loader, { shown: true, brand, message }), delay)
}

/** Covers the page with the brand's loading view. A message that is already up stays. */
export function showLoader(message = '', delay = 0) {
  if (!loader.shown || !loader.brand) show(true, message, delay)
}

const SPINNER_DELAY = 20

/** Covers the page with a ring. */
export const showSpinner = (message = '', delay = SPINNER_DELAY) => show(false, message, delay)

/** Pieces of work that keep the ring up. */
let underWay = 0

export function hideLoader() {
  if (underWay) return
  clearTimeout(showing)
  loader.shown = false
}

/** Keeps the ring up until the work is done, whatever its steps show and hide. */
export async function whileLoading<T>(work: () => Promise<T>, message = ''): Promise<T> {
  underWay++
  showSpinner(message)
  try {
    return await work()
  } finally {
    underWay--
    hideLoader()
  }
}
