import type { Directive } from 'vue'

/** `v-focus-me`: focuses the element when it appears. */
export const vFocusMe: Directive<HTMLElement> = { mounted: element => element.focus() }
