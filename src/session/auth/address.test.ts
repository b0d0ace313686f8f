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
const authSession = async () => ''
const phone = { ...browser, deployment: { ...settings, app: true } }
const iPhone = { ...phone, device: { platform: 'ios' as const, osVersion: '13.4', authSession } }
const access = { ...iPhone, deployment: { ...phone.deployment, bbAccessServerURLs: ['https://api.example'] } }

const li = '/auth/linkedin?t=li&n=t'
const phoneLi = `https://api.example${li}&app=t`

test.each<[string, AuthRequest, AuthClient, string, string]>([
  ['a page goes there itself', { type: 'LI' }, browser, 'page', li],
  ['Instagram is asked through Facebook', { type: 'IG' }, browser, 'page', '/auth/facebook?t=ig&n=t'],
  [
    'single sign-on names the address and the tenant',
    { type: 'SSO', email: 'a+b@c.example' },
    { ...browser, ssoSubdomain: 'north light' },
    'page',
    '/SSO?t=saml&email=a%2Bb%40c.example&n=t&subdomain=north%20light',
  ],
  ['only single sign-on does', { type: 'LI', email: 'a@c.example' }, browser, 'page', li],
  [
    'a delegate renews what the page was opened for',
    { type: 'TW', refresh: true, oid: 'u-owner' },
    { ...browser, search: '?TLV=1&daCode=a%26b' },
    'page',
    '/auth/twitter?t=tw&n=t&tlv=t&daCode=a%26b&refreshSocial=true&oid=u-owner',
  ],
  ['a framed page opens a window', { type: 'LI' }, { ...browser, framed: true }, 'window', li],
  ['so does one that was asked to', { type: 'LI' }, { ...browser, search: '?nw=1' }, 'window', li],
  [
    'and the plug-in, which has no tenant',
    { type: 'LI' },
    { ...browser, deployment: { ...settings, plugin: true }, ssoSubdomain: 'northlight' },
    'window',
    `${li}&plugin=t`,
  ],
  [
    'the phone tells its version and tenant',
    { type: 'LI' },
    { ...phone, deployment: { ...phone.deployment, ssoTenantApp: 'north' }, installedAppVer: '1.2.3' },
    'sheet',
    `${phoneLi}&ver=1.2.3&tenant=north`,
  ],
  ['iOS has a window for signing in', { type: 'LI' }, iPhone, 'session', phoneLi],
  ['but not for connecting LinkedIn', { type: 'LI', allowLogin: false }, iPhone, 'sheet', phoneLi],
  [
    'nor before iOS 11',
    { type: 'LI' },
    { ...iPhone, device: { ...iPhone.device, osVersion: '9.3' } },
    'sheet',
    phoneLi,
  ],
  ['nor for one organisation', { type: 'LI' }, { ...iPhone, ssoEmail: 'a.b@Dunmarrow.example' }, 'sheet', phoneLi],
  ['whose brand tells it, too', { type: 'LI' }, { ...iPhone, brandName: 'Dunmarrow' }, 'sheet', phoneLi],
  [
    'some servers want BlackBerry Access',
    { type: 'SSO' },
    access,
    'bbAccess',
    'https://api.example/SSO?t=saml&n=t&app=t',
  ],
  ['for single sign-on only', { type: 'LI' }, access, 'session', phoneLi],
])('%s', (_, request, client, way, address) => {
  expect([authWay(request, client), authAddress(request, client)]).toEqual([way, address])
})

test('nobody is left out where no organisation is excluded', () => {
  const deployment = { ...iPhone.deployment, authSessionExcludedEmailDomain: '' }
  expect(authWay({ type: 'LI' }, { ...iPhone, deployment, ssoEmail: 'a@b.example' })).toBe('session')
})
