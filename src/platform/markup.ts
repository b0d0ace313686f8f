import DOMPurify from 'dompurify'

declare const sanitised: unique symbol

/** Markup that has been through the sanitiser; nothing else is ever drawn as markup. */
export interface SafeMarkup {
  readonly html: string
  readonly [sanitised]: true
}

const characters: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' }

export const escapeHtml = (text: string) => text.replace(/[&<>"']/g, character => characters[character]!)

// An outside page must not be able to steer ours, and a form in a message could ask for anything.
DOMPurify.addHook('afterSanitizeAttributes', node => {
  if (node.tagName === 'A') {
    node.setAttribute('target', '_blank')
    node.setAttribute('rel', 'noopener noreferrer')
  }
  // What acts when it is tapped acts by keyboard too.
  if (node.hasAttribute('data-action')) {
    node.setAttribute('role', 'button')
    node.setAttribute('tabindex', '0')
  }
})

/** Keeps the formatting of a markup text and drops everything that could act. */
export function sanitise(markup: string): SafeMarkup {
  const html = DOMPurify.sanitize(markup, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select', 'dialog'],
    ADD_ATTR: ['target'],
  })
  return { html } as SafeMarkup
}
