import { useMediaQuery } from '@vueuse/core'

/** A phone, or a window as narrow as one: the menu is a bar of tabs below the page. */
export const narrow = useMediaQuery('(max-width: 550px)')
