/*
 * Checks for one request and one client both how the login page opens and at which address. The
 * clients are plain objects passed as arguments, so the defaults from window, device and storage
 * aren't used. They build on each other by spreading: browser, phone, iPhone, then the iPhone
 * whose server needs BlackBerry Access.
 */
import { expect, test } from 'vitest'
import { authAddress, authWay, type AuthClient, type AuthRequest } from './address'

const settings: AuthClient['deployment'] = {
  app: false,
  plugin: false,
  serverURL: 'https://api.example',
  ssoTenantApp: null,
  bbAccessServerURLs: [],
  authSessionExcludedEmailDomain: 'dunmarrow',
  authSessionExcludedBrandName: 'Dunmarrow',
}
const browser: AuthClient = {
  deployment: settings,
  device: {},
  framed: false,
  search: '',
  brandName: 'TLV',
  ssoSubdomain: null,
  ssoEmail: null,
  installedAppVer: null,
}
/**
 * `authWay` just tests that this function exists and doesn't call it.
 */
const authSession = async () => ''
const phone = { ...browser, deployment: { ...settings, app: true } }
/**
 * `parseInt('13.4')` gives 13, which passes the limit of 11; '9.3' gives 9 and leads to the sheet.
 */
const iPhone = { ...phone, device: { platform: 'ios' as const, osVersion: '13.4', authSession } }
/**
 * `authWay` looks at this list before the iOS session, so single sign-on takes BlackBerry Access
 * although the client has both.
 */
const access = { ...iPhone, deployment: { ...phone.deployment, bbAccessServerURLs: ['https://api.example'] } }

const li = '/auth/linkedin?t=li&n=t'
/**
 * The app needs the server's URL in front; on the web the address stays relative.
 */
const phoneLi = `https://api.example${li}&app=t`

// Parameters without a value are left out, and the others keep the order of `query`.
// `daCode=a%26b` is read as `a&b` and encoded again, so its & doesn't split the address.
test.each<[string, AuthRequest, AuthClient, string, string]>([
  ['a page leaves for the login page', { type: 'LI' }, browser, 'page', li],
  ['Instagram is connected through Facebook', { type: 'IG' }, browser, 'page', '/auth/facebook?t=ig&n=t'],
  [
    'single sign-on sends the e-mail address and the tenant',
    { type: 'SSO', email: 'a+b@c.example' },
    { ...browser, ssoSubdomain: 'north light' },
    'page',
    '/SSO?t=saml&email=a%2Bb%40c.example&n=t&subdomain=north%20light',
  ],
  ['a network gets no e-mail address', { type: 'LI', email: 'a@c.example' }, browser, 'page', li],
  [
    'a delegate renews an owner’s connection',
    { type: 'TW', refresh: true, oid: 'u-owner' },
    { ...browser, search: '?TLV=1&daCode=a%26b' },
    'page',
    '/auth/twitter?t=tw&n=t&tlv=t&daCode=a%26b&refreshSocial=true&oid=u-owner',
  ],
  ['a framed page opens a window', { type: 'LI' }, { ...browser, framed: true }, 'window', li],
  ['so does a page whose address asks for it', { type: 'LI' }, { ...browser, search: '?nw=1' }, 'window', li],
  [
    'so does the plug-in, which has no tenant',
    { type: 'LI' },
    { ...browser, deployment: { ...settings, plugin: true }, ssoSubdomain: 'northlight' },
    'window',
    `${li}&plugin=t`,
  ],
  [
    'the phone sends its version and tenant',
    { type: 'LI' },
    { ...phone, deployment: { ...phone.deployment, ssoTenantApp: 'north' }, installedAppVer: '1.2.3' },
    'sheet',
    `${phoneLi}&ver=1.2.3&tenant=north`,
  ],
  ['iOS signs in with its authentication session', { type: 'LI' }, iPhone, 'session', phoneLi],
  ['but not for connecting LinkedIn', { type: 'LI', allowLogin: false }, iPhone, 'sheet', phoneLi],
  [
    'and not before iOS 11',
    { type: 'LI' },
    { ...iPhone, device: { ...iPhone.device, osVersion: '9.3' } },
    'sheet',
    phoneLi,
  ],
  [
    'and not for the excluded organisation',
    { type: 'LI' },
    { ...iPhone, ssoEmail: 'a.b@Dunmarrow.example' },
    'sheet',
    phoneLi,
  ],
  ['which is also known by its brand', { type: 'LI' }, { ...iPhone, brandName: 'Dunmarrow' }, 'sheet', phoneLi],
  [
    'some servers need BlackBerry Access',
    { type: 'SSO' },
    access,
    'bbAccess',
    'https://api.example/SSO?t=saml&n=t&app=t',
  ],
  ['but for single sign-on only', { type: 'LI' }, access, 'session', phoneLi],
])('%s', (_, request, client, way, address) => {
  expect([authWay(request, client), authAddress(request, client)]).toEqual([way, address])
})

// Any string starts with an empty one, so `excludedFromSession` has to check that a domain is set
// before it compares.
test('without an excluded organisation, every address may use the authentication session', () => {
  const deployment = { ...iPhone.deployment, authSessionExcludedEmailDomain: '' }
  expect(authWay({ type: 'LI' }, { ...iPhone, deployment, ssoEmail: 'a@b.example' })).toBe('session')
})
