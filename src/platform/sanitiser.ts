import DOMPurify from 'dompurify'
import { mediaAddress } from './address'

const loadedAtOnce = ['src', 'poster', 'background']

DOMPurify.addHook('afterSanitizeAttributes', node => {
  // An address that the page loads by itself must not trigger an action on our server.
  for (const name of loadedAtOnce) if (!mediaAddress(node.getAttribute(name) ?? undefined)) node.removeAttribute(name)
  if (/\b(url|src|image-set)\(|\\/i.test(node.getAttribute('style') ?? '')) node.removeAttribute('style')
  // A page opened from here must not control this one.
  if (node.hasAttribute('href')) {
    node.setAttribute('target', '_blank')
    node.setAttribute('rel', 'noopener noreferrer')
  }
  // Text from outside must not lie over the page, where it could pass for the app's own.
  if (node instanceof HTMLElement) node.style.position = ''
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
    FORBID_ATTR: ['srcset'],
    ADD_ATTR: ['target'],
  })
