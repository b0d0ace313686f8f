import type { Directive } from 'vue'

/** `v-focus-me`: focuses the element, or the first field in it, when it appears. */
export const vFocusMe: Directive<HTMLElement> = {
  mounted: element => (element.querySelector('input') ?? element).focus(),
}
