/*
 * Tests what the app does when requests fail: without a connection, with a server that is too
 * busy, or when files of its code can't be fetched. setOffline cuts off everything, while routes
 * break chosen files, and both have to be lifted before a test can check the recovery. Routes for
 * code files must be in place before the app asks for them, because a module that has been loaded
 * isn't fetched again. Where a test counts load events, it tells a page that stayed from one that
 * started anew.
 */
import { expect, test, type Page, type Route } from '@playwright/test'
import { langLib } from '@/texts'
import {
  alertDialog,
  button,
  cards,
  commentField,
  menu,
  modal,
  openFeed,
  openSettings,
  openWholeFeed,
  signIn,
} from './helpers'

/**
 * Matches built files whose names begin with MenuList or Settings, whatever follows.
 */
const screens = /assets\/(MenuList|Settings)/

// "as const" keeps EN and FR as exact types, so they can be used as keys of langLib. One run is
// wide and in English, the other narrow and in French.
for (const [name, lang, width] of [
  ['member', 'EN', 1280],
  ['french', 'FR', 390],
] as const) {
  const { articleCard, blocklist, card, controller, service, sideMenu } = langLib[lang]

  const start = async (page: Page) => {
    await page.setViewportSize({ width, height: 860 })
    await openWholeFeed(page, name)
  }

  test(`${name} loses the connection: the page stays, and works again with the first click`, async ({
    page,
    context,
  }) => {
    // These files are usually loaded in advance.
    await context.route(screens, route => route.abort())
    await start(page)
    await context.setOffline(true)

    const options = cards(page).first().getByRole('button', { name: articleCard.articleOptions })
    // Pointing at the button may start to load the menu's code. If that fails, nothing may be
    // shown, because the user hasn't asked for anything yet.
    await options.hover()
    await expect(alertDialog(page)).toHaveCount(0)
    await options.click()
    // The text of a dialog includes its button, so the label follows the message directly.
    await expect(alertDialog(page)).toHaveText(service.offline + controller.btnOk)
    await alertDialog(page).getByRole('button').click()
    await expect(alertDialog(page)).toHaveCount(0)
    await expect(cards(page).first()).toBeVisible()

    const settings = page.getByRole('link', { name: sideMenu.settings, exact: true })
    // isVisible answers at once instead of waiting. If there is no link to the settings on the
    // narrow screen, a second click on the options brings the message back, so it is open in both
    // cases.
    if (await settings.isVisible()) {
      await settings.click()
      await expect(alertDialog(page)).toHaveText(service.offline + controller.btnOk)
    } else await options.click()

    // The files are released before the connection returns, so whatever the app loads at that
    // moment can succeed.
    await context.unroute(screens)
    await context.setOffline(false)
    // Nobody closes the message here: it must disappear by itself.
    await expect(alertDialog(page)).toHaveCount(0)
    // The clicks made offline must not take effect late, neither by opening the settings nor by
    // opening the menu.
    await expect(page).toHaveURL(/articles/)
    await expect(page.getByRole('menu')).toHaveCount(0)
    await options.click()
    await expect(page.getByRole('menuitem', { name: controller.addBookmark })).toBeVisible()
  })

  test(`${name} likes and hides without a connection: one message, and everything is as before`, async ({
    page,
    context,
  }) => {
    await start(page)
    await context.setOffline(true)
    const likes = page.getByRole('button', { name: card.like })
    // Three likes fail one after the other, but they share a single message.
    for (const index of [0, 1, 2]) await likes.nth(index).click()
    await expect(page.getByText(service.offline)).toHaveCount(1)
    await expect(alertDialog(page)).toHaveCount(0)
    // Looks for like buttons that are still pressed. None may be left, as each failed like has to
    // be taken back.
    await expect(likes.and(page.locator('[aria-pressed=true]'))).toHaveCount(0)

    // The titles are noted before hiding, so that the check below also finds out whether the card
    // has returned to its old place.
    const titles = await cards(page).getByRole('heading').allTextContents()
    // The first card may be a notification, which is hidden without a question.
    await page.getByRole('button', { name: card.lessOfThis }).nth(1).click()
    await page.getByRole('menuitem', { name: blocklist.hideArticleTitleButton }).click()
    await alertDialog(page).getByRole('button', { name: blocklist.buttonRemoveOne }).click()
    await expect(alertDialog(page)).toHaveCount(0)
    await expect(cards(page).getByRole('heading')).toHaveText(titles)
    await expect(page.getByText(service.offline)).toHaveCount(1)
    await context.setOffline(false)
    await expect(page.getByText(service.offline)).toHaveCount(0)
  })
}

test('lost pictures come back with the connection, and aren’t reported as missing', async ({ page, context }) => {
  // Collects the body of each request from the start, since a picture could be reported at any
  // time. Requests without a body count as empty text.
  const told: string[] = []
  page.on('request', request => told.push(request.postData() ?? ''))
  // One picture is lost before the connection fails.
  await page.route('**/pictures/article/**', route => route.abort(), { times: 1 })
  await openWholeFeed(page, 'listview')

  await context.setOffline(true)
  // Scrolling to the end brings up pictures that haven't been loaded yet, and they now fail for
  // lack of a connection.
  await cards(page).last().scrollIntoViewIfNeeded()
  const lost = page.locator('img[data-lost]')
  await expect(lost.first()).toBeAttached()
  await context.setOffline(false)
  await expect(lost).toHaveCount(0)
  // A picture that is complete but has no width has failed. This asks the browser itself, so it
  // doesn't depend on the mark the app sets.
  const missing = () =>
    page.evaluate(() => [...document.images].filter(({ complete, naturalWidth }) => complete && !naturalWidth).length)
  await expect.poll(missing).toBe(0)
  expect(told.filter(body => body.includes('imageLoadFailed'))).toEqual([])
})

test('a list without a connection shows one message, and loads when the connection is back', async ({
  page,
  context,
}) => {
  await openWholeFeed(page, 'member')
  await context.setOffline(true)
  await page.locator('#selectStreams').click()
  await modal(page).getByRole('button', { name: 'Bookmarks', exact: true }).click()
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible()
  // A second message could still come from a request under way, so the count waits until the
  // network is quiet.
  await page.waitForLoadState('networkidle')
  await expect(page.getByText(langLib.EN.service.offline)).toHaveCount(1)
  await context.setOffline(false)
  // Bookmarks may be empty, so either cards or the text about an empty list proves that loading
  // worked. With first(), several matches are no error.
  await expect(cards(page).or(page.getByText('do not have any content bookmarked')).first()).toBeVisible()
})

test('the input of a new user survives a lost connection', async ({ page, context }) => {
  await signIn(page, 'newconsumer')
  await page.getByRole('button', { name: 'Continue' }).click()
  await page.getByLabel('Industry').selectOption('Insurance')
  await page.getByLabel('Company').fill('Haddad & Co')
  await page.getByRole('checkbox').check()
  // Requests that are still running could fail and show the message too early. After this wait,
  // the click on "Next" is what meets the lost connection.
  await page.waitForLoadState('networkidle')
  await context.setOffline(true)
  const next = page.getByRole('button', { name: 'Next' })
  await next.click()
  await expect(page.getByText(langLib.EN.service.offline)).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(page.getByLabel('Company')).toHaveValue('Haddad & Co')
  await context.setOffline(false)
  await next.click()
  // The field has gone, so the next step was reached with the input that was kept.
  await expect(page.getByLabel('Company')).toHaveCount(0)
})

test('when a page’s code is missing, the app loads again once, and keeps what was typed', async ({ page, context }) => {
  await openFeed(page, 'member')
  await openSettings(page, 'Feedback')
  const field = page.getByRole('textbox')
  await field.fill('The colours are lovely')
  let loaded = 0
  // The first load is over by now, so only further loads are counted.
  page.on('load', () => loaded++)
  await context.route(/assets\/Reports/, route => route.abort())
  await menu(page).getByRole('link', { name: 'Reports' }).click()
  await expect(alertDialog(page)).toBeVisible()
  // The app loads again once in the hope of finding the file. When it fails a second time, a
  // message must end the attempts, or the page would reload forever.
  expect(loaded).toBe(1)

  await context.unroute(/assets\/Reports/)
  await button(page, 'OK').click()
  await button(page, 'Try again').click()
  await expect(page).toHaveURL(/reports/)
  await openSettings(page, 'Feedback')
  // The text has outlived the automatic reload and the visit to another page.
  await expect(field).toHaveValue('The colours are lovely')
})

test('while the server is too busy to give a page, the present one stays', async ({ page, context }) => {
  // Unlike an aborted request, this one gets an answer, so the browser itself doesn't consider the
  // connection lost.
  const refuse = (route: Route) => route.fulfill({ status: 503, body: 'Service Unavailable' })
  // These files are usually loaded in advance.
  await context.route(/assets\/Reports/, refuse)
  await openWholeFeed(page, 'member')
  let loaded = 0
  page.on('load', () => loaded++)
  // Until now only the reports were refused, so that the feed could open. From here on, nothing
  // gets through.
  await context.route('**/*', refuse)
  await menu(page).getByRole('link', { name: 'Reports' }).click()
  await expect(alertDialog(page)).toHaveText(/no connection at the moment/)
  await context.unrouteAll()
  // The app has to notice by itself that the server answers again, as nothing is pressed in
  // between.
  await expect(alertDialog(page)).toHaveCount(0)
  await menu(page).getByRole('link', { name: 'Reports' }).click()
  await expect(page).toHaveURL(/reports/)
  // Loading again while the server refuses everything would have cost the user the present page.
  expect(loaded).toBe(0)
})

test('after a delivery, the page of the version before still says that a post is saved', async ({ page, context }) => {
  // Runs twice: first while the code for the details can't be fetched, then when it has been
  // fetched ahead but no other code can be.
  const composeAndSubmit = async () => {
    await commentField(page).fill('An hour of work.')
    await button(page, 'Submit').click()
    await expect(page.getByRole('heading', { name: 'Your post has been scheduled' })).toBeFocused()
  }
  const detail = page.getByText('Added comment')
  let loaded = 0
  page.on('load', () => loaded++)

  // The route comes before signing in, so the file can't slip in through loading in advance.
  await context.route(/assets\/ShareDetail/, route => route.abort())
  await signIn(page, 'member')
  await page.goto('/#!/main/compose')
  await composeAndSubmit()
  await page.waitForLoadState('networkidle')
  await expect(cards(page)).toContainText('An hour of work.')
  // The post is confirmed and its card shown, and only the details are left out.
  await expect(detail).toHaveCount(0)

  await context.unrouteAll()
  // The wait starts before the reload, because the file may arrive while the page is still
  // loading.
  const fetchedAhead = page.waitForResponse(/ShareDetail.*js/)
  await page.reload()
  await fetchedAhead
  // The reload above has raised the counter, so its present value is the one to compare with.
  const before = loaded
  // From now on no code file can be fetched, as if a delivery had replaced them all. The page must
  // manage with what it has.
  await context.route(/assets\//, route => route.abort())
  await composeAndSubmit()
  await expect(detail).toBeVisible()
  expect(loaded).toBe(before)
})
