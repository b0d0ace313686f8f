import { useMediaQuery } from '@vueuse/core'

/** Whether there is room for a conversation beside the list. */
export const besideList = useMediaQuery('(min-width: 850px)')
