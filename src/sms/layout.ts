import { useMediaQuery } from '@vueuse/core'

/** There is room for a conversation beside the list. */
export const besideList = useMediaQuery('(min-width: 850px)')
