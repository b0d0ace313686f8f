/*
 * Browser tests for the first moments of the page: what it says when scripts, texts or settings
 * don't arrive, which requests leave early, and which server they go to. The tests abort, hold
 * back or rewrite single requests with page.route, so a route has to be in place before the step
 * that sends its request. Where a new attempt should succeed, the route is lifted first.
 */
import { expect, test } from '@playwright/test'
import { alertDialog, cards, expectAccessible, openFeed } from './helpers'

test('a page without its deployment settings names the fault', async ({ page }) => {
  await page.route('**/deployment.js*', route => route.fulfill({ contentType: 'text/javascript', body: '' }))
  await page.goto('/')
  await expect(page.getByRole('alert')).toHaveText(/settings of this deployment are missing/)
})

test('"Try again" after a failed start leads to the page that was asked for', async ({ page }) => {
  await page.route('**/getSettings*', route => route.abort())
  // Requests made this way share their cookies with the page, so the page is signed in when it
  // opens. The redirect is not followed, which leaves the address below as the first one that the
  // page visits.
  await page.request.get('/auth/sample?as=member', { maxRedirects: 0 })
  await page.goto('/#!/main/help')
  const again = page.getByRole('button', { name: 'Try again' })
  await again.waitFor()
  await page.unrouteAll()
  await again.click()
  await expect(page).toHaveURL(/#!\/main\/help$/)
})

test('when the code doesn’t arrive, the page says so', async ({ page }) => {
  await page.route('**/assets/shell-*', route => route.abort())
  await page.goto('/')
  await expect(page.getByRole('alert')).toHaveText(/check your connection/)
})

test('when the first script is lost, the page says so and can be loaded again', async ({ page }) => {
  await page.route('**/assets/index-*', route => route.abort())
  await page.goto('/')
  // This is a link, unlike the button after a failed start: a link can load the page again without
  // any script.
  const again = page.getByRole('link', { name: 'Try again' })
  await expect(again).toBeVisible()
  await expectAccessible(page)
  await page.unroute('**/assets/index-*')
  await again.click()
  await expect(page).toHaveURL(/intro/)
  await expect(again).toHaveCount(0)
})

test('the page keeps its language when the texts of the other one don’t arrive', async ({ page }) => {
  await page.goto('/')
  const switchLanguage = page.getByText('Français')
  // The page has to show its own texts before the route is set, because the English file,
  // first-en, matches the same pattern.
  await switchLanguage.waitFor()
  await page.route('**/assets/first-*', route => route.abort())
  await switchLanguage.click()
  await expect(alertDialog(page)).toContainText('Sorry')
  await expect(page.locator('html')).toHaveAttribute('lang', 'en')
})

test('the first requests start while the code is still loading, each once and in the right language', async ({
  page,
}) => {
  // The group picks the telling part out of an address, so a request for the settings adds
  // "getSettings". Addresses that don't match add nothing.
  const questions = /\/(getSettings|getArticles|notification\/getActive|first-en|first-fr)/
  let asked: string[] = []
  page.on('request', request => asked.push(...(request.url().match(questions)?.slice(1) ?? [])))
  await page.goto('/')
  await expect(page).toHaveURL(/intro/)
  // Sorting makes the order of the requests irrelevant, while a repeated one would show as an
  // extra entry and fail the comparison.
  expect(asked.sort()).toEqual(['first-en', 'getSettings'])
  await openFeed(page, 'french')

  // The listener reads this variable on each request, so a new array starts the record afresh.
  asked = []
  const expected = ['first-fr', 'getArticles', 'getSettings', 'notification/getActive']
  // The shell is held back until the four requests are out. If one of them needed the shell's
  // code, it would never come and the poll would run out of time.
  await page.route('**/assets/shell-*.js', async route => {
    await expect.poll(() => asked.sort()).toEqual(expected)
    await route.continue()
  })
  await page.reload()
  await expect(cards(page).first()).toBeVisible()
  // Checked again with the cards on show, because the shell, running by now, could have asked for
  // something a second time.
  expect(asked.sort()).toEqual(expected)
})

test('settings that the browser has kept don’t make the newest version old', async ({ page }) => {
  await page.route(
    '**/deployment.js*',
    async route => {
      // Changes "jsVer":"abc" to "jsVer":"old" and leaves the rest of the script alone. The route
      // serves one request, so a later load gets the real version.
      const response = await route.fetch()
      await route.fulfill({ response, body: (await response.text()).replace(/"jsVer":"[^"]+/, '"jsVer":"old') })
    },
    { times: 1 },
  )
  // Settings requested with the old version are answered as if the session were invalid.
  await page.route(/getSettings.*jsVer=old/, async route => {
    const record = (await (await route.fetch()).json()) as object
    await route.fulfill({ json: { ...record, validSession: false } })
  })
  await openFeed(page, 'member')
  // A click may still come from the page with the old version, so the step is repeated until a
  // request names another one. The wait for the request begins before the click that sends it.
  await expect(async () => {
    const next = page.waitForRequest(/jsVer=/)
    await page.getByRole('button', { name: 'Like' }).first().click()
    expect((await next).url()).not.toContain('jsVer=old')
  }).toPass()
  await expect(alertDialog(page)).toHaveCount(0)
})

test('new code never starts with the settings that the browser has kept for older code', async ({ request }) => {
  for (const page of ['index', 'engage']) {
    const html = await (await request.get(`/${page}.html`)).text()
    // Finds the name of the page's script, such as "index-Ab12.js". The address of the settings
    // has to contain this very name, so code with a new name asks for a new address, which a copy
    // kept for older code can't answer.
    const [code] = new RegExp(`${page}-[^"]+\\.js`).exec(html)!
    expect(html).toContain(`src="/deployment.js?for=${code}"`)
  }
})

test('a phone app reaches the server that its settings name, and no other', async ({ page }) => {
  await page.route('**/deployment.js*', async route => {
    const response = await route.fetch()
    // Appended to the real script, so that the other deployment settings stay as they are and
    // these two replace theirs.
    const settings = 'Object.assign(deployment, { app: true, serverURL: "https://service.example/" })'
    await route.fulfill({ response, body: `${await response.text()};${settings}` })
  })
  const asked = new Set<string>()
  await page.route('https://*.example/**', route => {
    asked.add(new URL(route.request().url()).host)
    return route.abort()
  })
  await page.goto('/')
  await expect.poll(() => [...asked]).toEqual(['service.example'])
  // The catch lets the test go on when the request fails. Had it left the page, the route above
  // would have added "other.example" to the set.
  await page.evaluate(() => fetch('https://other.example').catch(() => {}))
  expect([...asked]).toEqual(['service.example'])
})
