/*
 * Checks the exact method, address and body of each delegation call while a delegate acts for an
 * owner. A table row holds the expected request, a function that makes it and, where given, the
 * JSON body. In the rows, addresses with `bp=t` carry no `oid`, while the others name the owner's
 * account.
 */
import { expect, test, vi } from 'vitest'
import { user } from '@/session/UserData'
import { notifyAccountOwnerReco } from '@/shares/screens/notifyOwner'
import { signInAs } from '@server/testing'
import * as service from './DelegationService'

const grant = { activated: false, content: true, profile: false, eCommunication: false }
const ines = { email: 'ines+1@northlight.example', firstName: 'Ines', lastName: 'Moreau' }

test.each<[string, () => Promise<unknown>, string?]>([
  [
    'POST /requestDelegate?oid=u-owner',
    () => service.requestDelegate({ ...ines, permissions: grant, updateBool: false, resend: false }),
  ],
  ['DELETE /removeDelegate?duid=d&email=&pending=false&oid=u-owner', () => service.removeDelegate('d', '', false)],
  [
    'DELETE /removeDelegate?duid=d&email=ines%2B1%40northlight.example&pending=true&oid=u-owner',
    () => service.removeDelegate('d', ines.email, true),
  ],
  ['GET /getValidDelegates?bp=t&email=a%26b', () => service.getValidDelegates('a&b')],
  ['POST /acceptOwnersAccount?bp=t', () => service.acceptOwnersAccount('a', true), '{"oid":"a","acceptBool":true}'],
  ['DELETE /removeAdvisor?bp=t&auid=a', () => service.removeAdvisor('a')],
  ['DELETE /removeTempAdvisor?bp=t', () => service.removeTempAdvisor()],
  ['POST /notifyAccountOwnerReco?bp=t', () => notifyAccountOwnerReco({ oid: 'u' }), '{"oid":"u"}'],
  [
    'GET /getProfileReviewLink?bp=t&delEmail=p%40n.example&delName=Nair&ownerUUID=u-owner&network=TW',
    () => service.getProfileReviewLink('u-owner', 'p@n.example', ' Nair', 'TW', ''),
  ],
  [
    'GET /getProfileReviewLink?bp=t&delEmail=&delName=&ownerUUID=&network=FB&id=7',
    () => service.getProfileReviewLink('', '', '', 'FB', '7'),
  ],
])('while acting for an owner, sends %s', async (expected, call, body) => {
  await signInAs('delegate')
  user.oid = 'u-owner'
  // The spy starts after the sign-in, so the first recorded request is the one under test. Later
  // ones may follow, because changing calls also reload the settings.
  const sent = vi.spyOn(globalThis, 'fetch')
  await call()
  const [address, init] = sent.mock.calls[0]!
  const { pathname, searchParams } = new URL(String(address), location.href)
  for (const everywhere of ['ts', 'jsVer']) searchParams.delete(everywhere)
  // The query is parsed and written again, so a plus sign sent without encoding would turn into a
  // space and no longer match `%2B`.
  expect(`${init!.method} ${pathname}?${searchParams}`).toBe(expected)
  if (body) expect(init!.body).toBe(body)
  sent.mockRestore()
})
