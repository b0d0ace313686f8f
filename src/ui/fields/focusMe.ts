import type { Directive } from 'vue'

/** `v-focus-me`: takes the focus when it appears. */
export const vFocusMe: Directive<HTMLElement> = { mounted: element => element.focus() }
