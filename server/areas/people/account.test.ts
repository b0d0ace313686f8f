/*
 * Checks that /logout ends the session when the fetch destination is empty, but not when it is an
 * image or document.
 */
import { expect, test } from 'vitest'
import { signInAs } from '../../testing'

test.each([
  ['image', true],
  ['document', true],
  ['empty', false],
])('after a request for /logout as %s, the user is still signed in: %s', async (dest, stays) => {
  await signInAs('member')
  await fetch('/logout', { headers: { 'Sec-Fetch-Dest': dest } })
  expect((await (await fetch('/getSettings')).json()).valid).toBe(stays)
})
