import { expect, test } from 'vitest'
import { sanitise } from './markup'

test.each([
  [
    '<b>25</b> <a href="https://harborpost.example/a">posts</a>',
    '<b>25</b> <a href="https://harborpost.example/a" target="_blank" rel="noopener noreferrer">posts</a>',
  ],
  ['<p style="position: fixed; inset: 0; color: red">Sign in</p>', '<p style="inset: 0; color: red;">Sign in</p>'],
])('%j', (markup, html) => expect(sanitise(markup).html).toBe(html))
