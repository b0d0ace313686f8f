import { useMediaQuery } from '@vueuse/core'

/** A phone or a narrow window, where the menu is a bar of tabs below the page. */
export const narrow = useMediaQuery('(max-width: 550px)')
