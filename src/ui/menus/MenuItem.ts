import type { Component } from 'vue'

export interface MenuItem {
  text: string
  icon?: Component
  act(): void
  /** Makes the menu a choice of one: true for the chosen item. */
  checked?: boolean
  danger?: boolean
  /** Draws a line below it. */
  apart?: boolean
  /** Indents it, because it belongs to the item above. */
  inset?: boolean
  /** In a long menu: shown only when the user searches for it. */
  onlyFound?: boolean
}
