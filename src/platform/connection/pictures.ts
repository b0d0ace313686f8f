import { isConnected, whenConnected } from './connection'

/**
 * Pictures that failed while the server could be reached, with their address. The connection may have come back just
 * then, so each gets one more try.
 */
const lastTries = new WeakMap<HTMLImageElement, string>()

/**
 * Loads pictures again that got lost with the connection. The page's own `error` listeners hear only of pictures that
 * fail for another reason.
 */
export const bringPicturesBack = () =>
  window.addEventListener(
    'error',
    async event => {
      const picture = event.target
      // Below, the event is sent again to the page's own listeners.
      if (!(picture instanceof HTMLImageElement) || !event.isTrusted) return
      event.stopImmediatePropagation()
      const { src } = picture
      picture.dataset.lost = ''
      const wasConnected = await isConnected()
      await whenConnected()
      delete picture.dataset.lost
      if (picture.src !== src) return
      if (wasConnected && lastTries.get(picture) === src) return picture.dispatchEvent(new Event('error'))
      if (wasConnected) lastTries.set(picture, src)
      picture.src = src
    },
    true,
  )
