import DOMPurify from 'dompurify'
import { mediaAddress } from './address'

const loadedAtOnce = ['src', 'poster', 'background']

/** Colours and shapes letters. All else could make text from outside pass for the app's own. */
const isLettering = (property: string) => /^(color|background-color|(font|text-decoration)(-.+)?)$/.test(property)

DOMPurify.addHook('afterSanitizeAttributes', node => {
  // An address that the page loads by itself must not trigger an action on our server.
  for (const name of loadedAtOnce) if (!mediaAddress(node.getAttribute(name) ?? undefined)) node.removeAttribute(name)
  // A page opened from here must not control this one.
  if (node.hasAttribute('href')) {
    node.setAttribute('target', '_blank')
    node.setAttribute('rel', 'noopener noreferrer')
  }
  if (node instanceof HTMLElement && node.hasAttribute('style')) {
    for (const property of [...node.style]) if (!isLettering(property)) node.style.removeProperty(property)
    if (!node.style.length) node.removeAttribute('style')
  }
  // What reacts to a tap works by keyboard too.
  if (node.hasAttribute('data-action')) {
    node.setAttribute('role', 'button')
    node.setAttribute('tabindex', '0')
  }
})

/** Keeps the formatting and removes everything that could run or ask for input. */
export const clean = (markup: string) =>
  DOMPurify.sanitize(markup, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select', 'dialog'],
    FORBID_ATTR: ['class', 'id', 'srcset', 'usemap'],
    ADD_ATTR: ['target'],
  })
