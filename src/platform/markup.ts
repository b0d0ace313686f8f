import { computed, shallowRef } from 'vue'
import { fetchPatiently } from './connection/connection'

declare const safe: unique symbol

/** Markup that can't run anything: the only kind that is ever drawn. */
export interface SafeMarkup {
  readonly html: string
  readonly [safe]: true
}

const characters: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' }

export const escapeHtml = (text: string) => text.replace(/[&<>"']/g, character => characters[character]!)

type Value = string | SafeMarkup | SafeMarkup[]

const markupOf = (value: Value): string =>
  typeof value === 'string' ? escapeHtml(value) : Array.isArray(value) ? value.map(markupOf).join('') : value.html

/** Markup that stands in our own code: markup`<b>${name}</b>`. Texts in it are escaped. */
export const markup = (own: TemplateStringsArray, ...values: Value[]) =>
  ({ html: own.reduce((before, next, index) => before + markupOf(values[index - 1]!) + next) }) as SafeMarkup

const sanitiser = shallowRef<typeof import('./sanitiser')>()

/** The first pages do without this code. Dialogs come with it. */
export const fetchSanitiser = async () => void (sanitiser.value = await import('./sanitiser'))

/** Keeps the formatting of markup from outside. It is empty until the sanitiser's code is there. */
export function sanitise(markup: string): SafeMarkup {
  if (!markup.includes('<')) return { html: markup } as SafeMarkup
  if (!sanitiser.value) void fetchPatiently(fetchSanitiser).catch(() => {})
  const cleaned = computed(() => sanitiser.value?.clean(markup) ?? '')
  return {
    get html() {
      return cleaned.value
    },
  } as SafeMarkup
}
