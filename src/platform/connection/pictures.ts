import { whenConnected, isConnected } from './connection'

/** Pictures that failed although the connection was there. It may have come back just then: they get one more try. */
const lastTries = new WeakMap<HTMLImageElement, string>()

/**
 * Pictures that get lost with the connection come back with it. Only those that fail for another reason tell so to
 * whoever listens for it.
 */
export const bringPicturesBack = () =>
  window.addEventListener(
    'error',
    async event => {
      const picture = event.target
      // The page's own telling comes here a second time.
      if (!(picture instanceof HTMLImageElement) || !event.isTrusted) return
      event.stopImmediatePropagation()
      const { src } = picture
      picture.dataset.lost = ''
      const there = await isConnected()
      await whenConnected()
      delete picture.dataset.lost
      if (picture.src !== src) return
      if (there && lastTries.get(picture) === src) return picture.dispatchEvent(new Event('error'))
      if (there) lastTries.set(picture, src)
      picture.src = src
    },
    true,
  )
