import DOMPurify from 'dompurify'

declare const sanitised: unique symbol

/** Markup that has been through the sanitiser; nothing else is ever drawn as markup. */
export interface SafeMarkup {
  readonly html: string
  readonly [sanitised]: true
}

const characters: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' }

export const escapeHtml = (text: string) => text.replace(/[&<>"']/g, character => characters[character]!)

DOMPurify.addHook('afterSanitizeAttributes', node => {
  // An outside page must not be able to steer ours.
  if (node.hasAttribute('href')) {
    node.setAttribute('target', '_blank')
    node.setAttribute('rel', 'noopener noreferrer')
  }
  // Words from outside keep their place: lying over the page, they could pass for ours.
  if (node instanceof HTMLElement) node.style.position = ''
  // What acts when it is tapped acts by keyboard too.
  if (node.hasAttribute('data-action')) {
    node.setAttribute('role', 'button')
    node.setAttribute('tabindex', '0')
  }
})

/** Keeps the formatting of a markup text and drops everything that could act. */
export function sanitise(markup: string): SafeMarkup {
  if (!markup.includes('<')) return { html: markup } as SafeMarkup
  const html = DOMPurify.sanitize(markup, {
    USE_PROFILES: { html: true },
    // A form in a message could ask for anything.
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select', 'dialog'],
    ADD_ATTR: ['target'],
  })
  return { html } as SafeMarkup
}
