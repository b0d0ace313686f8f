import type { Component } from 'vue'

/** One action of a menu. */
export interface MenuItem {
  text: string
  /** What one types to find it, when that isn't how the text begins. */
  typed?: string
  icon?: Component
  act(): void
  /** In a menu that chooses one of several: whether this is the chosen one. */
  checked?: boolean
  danger?: boolean
  /** A line parts it from those below. */
  apart?: boolean
  /** It belongs to the one above. */
  inset?: boolean
}
