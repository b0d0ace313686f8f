/*
 * Runs the client's own joining functions against the sample server and then reads the stored
 * record to see who became a member. One test goes by the access code and a later sign-in, the
 * other by the link in an e-mail, which has to be opened before its token counts.
 */
import { expect, test } from 'vitest'
import { loadSettings } from '@/session/UserData'
import {
  checkEnterpriseEmail,
  confirmValidExistingUser,
  confirmValidUser,
  validateEnterpriseUser,
} from '@/signin/joining/membership'
import { signInAs } from '../../testing'

const newcomer = { email: 'nora.blum@northlight.example' }

/** Opens the first link in the mailbox. */
async function openMail() {
  // The mailbox lists the mails in the order they were made, so this opens the oldest one. A test
  // that needs a later mail can't use it.
  const page = await (await fetch('/sample/mail')).text()
  await fetch(page.match(/href="(\/sample\/mail\/[^"]+)"/)![1]!)
}

const signInWithLinkedIn = (as: string) =>
  fetch('/auth/done?t=li', { method: 'POST', body: new URLSearchParams({ as }), headers: { Accept: 'text/html' } })

test.each(['en', 'fr'])('after the access code, the next login makes a new member who reads %s', async lang => {
  const refusal = await checkEnterpriseEmail({ ...newcomer, code: 'wrong', lang })
  expect(refusal).toMatchObject({
    entValid: false,
    msg: expect.stringContaining(lang === 'fr' ? 'code d’accès' : 'access code'),
  })
  // The server compares the code exactly, so this passes only if the spaces are removed on the way
  // there.
  expect(await checkEnterpriseEmail({ ...newcomer, code: ' welcome ', lang })).toMatchObject({ entValid: true })
  await signInWithLinkedIn('newcomer')
  const record = await loadSettings()
  expect(record).toMatchObject({ intro: true, profile: newcomer, socialNetworks: { LinkedIn: { valid: true } } })
  expect(record?.entTools?.client).toBe('Northlight Advisory')
  // Accepting the invitation drops `termsLang`, so the new member has the invitation's language
  // but no language of accepted terms.
  expect([record?.disObj?.lang, record?.disObj?.termsLang]).toEqual([lang, undefined])
})

test('the link in an activation e-mail makes a member of a visitor and of a consumer', async () => {
  const { token } = (await validateEnterpriseUser(newcomer))!
  expect(await confirmValidUser(token!, newcomer)).toMatchObject({ entValid: false, errorCode: 1 })
  await openMail()
  expect(await confirmValidUser(token!, newcomer)).toMatchObject({ entValid: true })

  // The same token serves again here, because confirming an address doesn't remove its mail.
  await signInAs('consumer')
  expect(await confirmValidExistingUser(token!, newcomer)).toEqual({ redirect: true })
  expect((await loadSettings())?.entTools?.client).toBe('Northlight Advisory')
})
