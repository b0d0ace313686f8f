/*
 * Checks which tenant a referrer leads to, and that a stored one goes before it.
 */
import { expect, test } from 'vitest'
import { findTenant } from './tenant'

test.each([
  ['https://Acme.amplisto.example/start', 'acme'],
  ['https://www.amplisto.example/', ''],
  ['https://amplisto.example.elsewhere.example/', ''],
  ['https://portal.example/?tenant=north%20star&x=1', 'north%20star'],
  ['', ''],
])('a visitor from "%s" belongs to the tenant "%s"', (referrer, tenant) => {
  expect(findTenant(referrer)).toBe(tenant)
})

test('a stored tenant wins, and stays for this window only', () => {
  localStorage.setItem('tenant', 'stored')
  expect(findTenant('https://acme.amplisto.example/')).toBe('stored')
  expect(localStorage.getItem('tenant')).toBeNull()
  // Local storage is empty by now and there is no referrer, so this answer comes from session
  // storage.
  expect(findTenant('')).toBe('stored')
})
