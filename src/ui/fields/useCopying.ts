import { ref } from 'vue'

/** Puts texts on the clipboard, which some browsers allow only just after a tap. */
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
