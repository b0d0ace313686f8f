import type { Component } from 'vue'

export interface ToolEntry {
  text: string
  icon?: Component
  /** Says what `text` only shows. */
  name?: string
  /** For one that stays chosen. */
  pressed?: boolean
  /** For one that shows something above the menu. */
  expanded?: boolean
  disabled?: boolean
  act(): void
}
