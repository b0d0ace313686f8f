import type { Component } from 'vue'

export interface ToolEntry {
  text: string
  icon?: Component
  /** Says what `text` only shows. */
  name?: string
  act(): void
}
