/*
 * Checks on fake timers when the cover of the page appears and goes. The loader is one state that
 * all the tests share, so each test ends by hiding it before the real timers come back.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { hideLoader, loader, showLoader, showSpinner, whileLoading } from './loader'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  hideLoader()
  vi.useRealTimers()
})

test('the first message stays until the loader is hidden', () => {
  showLoader('A')
  vi.runAllTimers()
  showLoader('B')
  vi.runAllTimers()
  expect(loader).toEqual({ shown: true, brand: true, message: 'A' })
  hideLoader()
  showLoader('B')
  vi.runAllTimers()
  expect(loader.message).toBe('B')
})

test('the spinner doesn’t appear for work that ends before its delay', () => {
  showSpinner()
  hideLoader()
  vi.runAllTimers()
  expect(loader.shown).toBe(false)
})

test('the spinner stays until all steps are done or one fails', async () => {
  let fail: (reason: Error) => void
  const work = whileLoading(async () => {
    await whileLoading(async () => {})
    return new Promise((_, reject) => (fail = reject))
  })
  await vi.runAllTimersAsync()
  hideLoader()
  // The inner call has ended and hideLoader was called, but the outer call still counts as
  // running, so both leave the spinner alone.
  expect(loader.shown).toBe(true)
  fail!(new Error('refused'))
  await expect(work).rejects.toThrow('refused')
  expect(loader.shown).toBe(false)
})
