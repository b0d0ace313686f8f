import { ref } from 'vue'

/** Call `copy` right after a tap: some browsers refuse it later. */
export function useCopying() {
  const copied = ref(false)

  async function copy(text: string) {
    try {
      await navigator.clipboard.writeText(text)
      copied.value = true
    } catch {
      copied.value = false
    }
  }

  return { copied, copy }
}
