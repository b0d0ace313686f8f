const DOUBLE_CLICK = 500
let changed = -Infinity

/**
 * Called when a dialog is asked for, opens or closes, or when a button or a row makes room for another one: the second
 * click of a double click neither asks again, nor is it for what has appeared under the pointer.
 */
export const ignoreSecondClick = () => void (changed = performance.now())

function ignore(event: MouseEvent) {
  if (event.detail < 2 || event.timeStamp - changed > DOUBLE_CLICK) return
  event.preventDefault()
  event.stopImmediatePropagation()
}

window.addEventListener('mousedown', ignore, true)
window.addEventListener('click', ignore, true)
