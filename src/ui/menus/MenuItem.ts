import type { Component } from 'vue'

export interface MenuItem {
  text: string
  icon?: Component
  act(): unknown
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

/** The items of a menu with which the user chooses one of several values. */
export const choicesOf = <T>(
  options: { value: T; text: string }[],
  chosen: NoInfer<T> | null | undefined,
  choose: (value: T) => unknown,
): MenuItem[] => options.map(({ value, text }) => ({ text, checked: value === chosen, act: () => choose(value) }))

export const chosenText = (items: MenuItem[]) => items.find(({ checked }) => checked)?.text ?? ''
