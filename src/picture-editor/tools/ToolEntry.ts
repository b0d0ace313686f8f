import type { Component } from 'vue'

export interface ToolEntry {
  text: string
  icon?: Component
  /** For screen readers, when `text` alone isn't clear. */
  name?: string
  /** For an entry that can be switched on and off. */
  pressed?: boolean
  /** For an entry that shows settings above the menu. */
  expanded?: boolean
  disabled?: boolean
  act(): void
}
