import { onActivated, onDeactivated, ref, watch } from 'vue'

/** Whether a screen that is kept for "back" is hidden by another one. */
export function useAway() {
  const away = ref(false)
  onActivated(() => (away.value = false))
  onDeactivated(() => (away.value = true))
  return away
}

/** Runs when a screen opens, and when a kept one is shown again. */
export const onShown = (act: () => unknown) => watch(useAway(), away => away || void act(), { immediate: true })
