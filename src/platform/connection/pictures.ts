import { connected, isConnected } from './connection'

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
      await connected()
      delete picture.dataset.lost
      if (picture.src !== src) return
      if (there) picture.dispatchEvent(new Event('error'))
      else picture.src = src
    },
    true,
  )
