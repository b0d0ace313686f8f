import type { Context } from 'hono'
import { getCookie, setCookie } from 'hono/cookie'
import { html } from 'hono/html'
import { readFileSync } from 'node:fs'
import { brandObjJS } from '@/shell/brand/brands'
import { signIn } from '../../guard'
import { line } from '../../line'
import { answerPage } from '../../page'
import { sampleNames, type SampleName } from '../../sample/person'
import { area, forgetWorld } from '../../world'
import { usageLog } from '../people/account'
import { updateKey } from './update'

/** Addresses for trying things out, such as a sign-in without a password and a new world. */
export const sample = area()

const { version } = JSON.parse(readFileSync('package.json', 'utf8')) as { version: string }

/** The settings of this delivery, with the brand and the device that this browser has chosen. */
sample.get('/deployment.js', c => {
  const phone = getCookie(c, 'phone') === 't'
  const appName = getCookie(c, 'brand') === 'Brevano' ? 'Brevano' : 'TLV'
  const { appTitle, appTitleFormatted, appIcon } = brandObjJS[appName]!
  const { hostname, origin } = new URL(c.req.url)
  const deployment = {
    app: phone,
    mobile: phone || /Mobi/.test(c.req.header('user-agent') ?? ''),
    appName,
    appTitle,
    appTitleFormatted,
    appIcon,
    global: { jsVer: version },
    serverURL: '',
    documentStorageHost: hostname,
    contactEmail: 'support@amplisto.example',
    linkedInLogoutURL: '/sample/linkedin-logout',
    researchSites: Object.fromEntries(
      ['linkedIn', 'linkedInPremium', 'x', 'web'].map(site => [site, `${origin}/sample/research/${site}`]),
    ),
    simulatedDevice: phone,
    updateKey,
  }
  c.header('Content-Type', 'text/javascript')
  // The app starts with the settings that the browser has kept, and asks for new ones meanwhile.
  c.header('Cache-Control', 'max-age=60, stale-while-revalidate=604800')
  c.header('Vary', 'User-Agent')
  return c.body(`window.deployment = ${JSON.stringify(deployment)}`)
})

/** Changes the settings of this delivery for this browser, which forgets those that it has kept. */
function choose(c: Context, setting: string, value: string) {
  setCookie(c, setting, value, { path: '/' })
  c.header('Clear-Site-Data', '"cache"')
  return c.redirect('/')
}

sample.get('/sample/device', c => choose(c, 'phone', c.req.query('phone') === 't' ? 't' : 'f'))
sample.get('/sample/brand', c => choose(c, 'brand', c.req.query('of') ?? ''))

/** `life` is the length of the session in milliseconds. */
sample.get('/auth/sample', c => {
  const name = c.req.query('as') as SampleName
  const person = c.get('world').people.get(name)
  if (!person) return c.text(`Sign in as one of: ${Object.keys(sampleNames).join(', ')}`, 404)
  signIn(c, person, Number(c.req.query('life')) || undefined)
  return c.redirect('/')
})

sample.post('/sample/reset', c => {
  forgetWorld(c.get('world'))
  return c.json({})
})
sample.get('/sample/reset', c => {
  forgetWorld(c.get('world'))
  return c.redirect('/')
})

sample.get('/sample/line', c => {
  line(c).seconds = Math.min(Number(c.req.query('seconds')) || 0, 60)
  return c.redirect('/')
})

sample.get('/sample/log', c => c.json(usageLog(c)))

/** Stands in for the app stores. */
sample.get('/sample/store', c =>
  answerPage(c, c.req.query('of') === 'ios' ? 'App Store' : 'Google Play', html`<p>The phone app is offered here.</p>`),
)
