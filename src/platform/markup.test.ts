/*
 * Compares markup from outside with what is left of it after cleaning.
 */
import { expect, test } from 'vitest'
import { sanitise } from './markup'

// Of the styles only lettering stays, so a text can't cover the page. Addresses that load by
// themselves go when they point to our server. "u\72l" is "url" in a CSS escape, and has to go as
// well.
test.each([
  [
    '<b>25</b> <a href="https://harborpost.example/a">posts</a>',
    '<b>25</b> <a href="https://harborpost.example/a" target="_blank" rel="noopener noreferrer">posts</a>',
  ],
  [
    '<p class="dialog" id="app" style="position: fixed; inset: 0; color: red; transform: scale(9); margin: -9px; width: 99vw; z-index: 9">Sign in</p>',
    '<p style="color: red;">Sign in</p>',
  ],
  [
    '<img src="https://a.example/b" usemap="#m"><p style="--brand: red">A</p>',
    '<img src="https://a.example/b"><p>A</p>',
  ],
  [
    '<img src="https://a.example/b"><img src="/deleteContact?id=1" srcset="/logout 2x"><video poster="/logout"></video>',
    '<img src="https://a.example/b"><img><video></video>',
  ],
  [
    '<p style="background-image: URL(/logout)">A</p><p style="background-image: u\\72l(/logout)">B</p>',
    '<p>A</p><p>B</p>',
  ],
])('%j', (markup, html) => expect(sanitise(markup).html).toBe(html))
