/*
 * Runs `loadAuthWin` with a replaced `window.open` and replaced device functions, and reads the
 * outcome from popups, loader and session storage. It covers a refusal before anything opens, a
 * login window watched until it closes, and the step from authentication session to secure sheet.
 * That step rests on a module flag that stays cleared, so the two calls of the last test depend on
 * their order.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { langDoc, setInitLang } from '../LangService'
import { loader } from '../loader'
import { popups } from '../popups'
import { user } from '../user/state'
import { loadAuthWin } from './window'

const opened = { closed: false }
const open = vi.spyOn(window, 'open').mockReturnValue(opened as Window)

afterEach(() => {
  // Forgets the calls but keeps the return value, so `open` goes on answering `opened`.
  open.mockClear()
  vi.useRealTimers()
})

test('a delegate without the right is told so, and no login page opens', async () => {
  await setInitLang()
  user.oid = 'u-owner'
  await loadAuthWin('LI')
  expect(popups.map(({ body }) => body)).toEqual([langDoc.controller.noChangeWhileDel])
  expect(open).not.toHaveBeenCalled()
  expect(loader.shown).toBe(false)
  expect(sessionStorage.getItem('returns')).toBeNull()
})

test('a delegate with the right comes back to the owner; closing the window unused frees the page', async () => {
  vi.useFakeTimers()
  window.history.replaceState(null, '', '/?nw=1')
  Object.assign(user, { oid: 'u-owner', mainUserSettings: { entTools: { allowDelegateSocialUpdate: true } } })
  // Not awaited, since it ends only after the window has closed. Nothing is awaited before
  // `window.open`, so the call can be checked at once.
  const login = loadAuthWin('LI', true)
  expect(open).toHaveBeenCalledWith('/auth/linkedin?t=li&n=t&refreshSocial=true&oid=u-owner', '_blank')
  const returns = () => {
    window.dispatchEvent(new Event('beforeunload'))
    return !!sessionStorage.getItem('returns')
  }
  expect(returns()).toBe(true)
  // Without this, the note from the first call would make the later `returns()` true even with the
  // listener gone.
  sessionStorage.clear()

  await vi.advanceTimersByTimeAsync(5000)
  expect(loader.shown).toBe(true)
  opened.closed = true
  await vi.advanceTimersByTimeAsync(1000)
  await login
  expect([loader.shown, returns()]).toEqual([false, false])
  window.history.replaceState(null, '', '/')
})

test('after a failed authentication session iOS uses the secure sheet', async () => {
  const authSession = vi.fn().mockRejectedValue(new Error('cancelled'))
  const sheet = { isAvailable: async () => true, open: vi.fn().mockResolvedValue(undefined), hide: vi.fn() }
  deployment.app = true
  Object.assign(device, { platform: 'ios', osVersion: '18.1', authSession, secureBrowser: sheet })

  // `openSession` catches the rejection and clears `allowSFCookies`, so this call ends normally.
  // The next one skips the session and falls through to `loadSecureBrowser`.
  await loadAuthWin('LI')
  expect(sheet.open).not.toHaveBeenCalled()
  await loadAuthWin('LI')
  expect(authSession).toHaveBeenCalledOnce()
  expect(sheet.open).toHaveBeenCalledOnce()
  expect(loader.shown).toBe(false)
  deployment.app = false
})
