import type { Component } from 'vue'

export interface MenuItem {
  text: string
  /** The letters that find this item by keyboard. By default the text. */
  typed?: string
  icon?: Component
  act(): void
  /** Makes the menu a choice of one: true for the chosen item. */
  checked?: boolean
  danger?: boolean
  /** Draws a line below it. */
  apart?: boolean
  /** Indents it, because it belongs to the item above. */
  inset?: boolean
}
