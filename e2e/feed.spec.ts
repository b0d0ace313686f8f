/*
 * Runs the same two feed tests for several sample users, with the expected labels taken from the
 * text library of each user's language. One test covers scrolling, dates and order, the other
 * liking, bookmarking and hiding, and both move between streams through the same menu. The
 * remaining tests need only one member: they check that "back" restores the scroll position, and
 * that a stream fills a phone's screen.
 */
import { expect, test, type Page } from '@playwright/test'
import { langLib } from '@/texts'
import { alertDialog, cards, choose, expectAccessible, main, modal, openFeed, titleOf } from './helpers'

/**
 * The streams are named as the menu shows them, and each key of `people` is the name used to sign
 * in. Without `sorted`, the first test ends after the dates.
 */
interface Person {
  lang: 'EN' | 'FR'
  /** A stream with a choice of dates, and one that can be sorted by clicks. */
  dated: string
  sorted?: string
}

const people: Record<string, Person> = {
  member: { lang: 'EN', dated: 'Professional', sorted: 'Market insights' },
  listview: { lang: 'EN', dated: 'Company news' },
  consumer: { lang: 'EN', dated: 'Professional' },
  french: { lang: 'FR', dated: 'Professionnel (FR)', sorted: 'Regard sur les marchés (FR)' },
}

/** How much the content has jumped since the page opened: the browser's "cumulative layout shift". */
async function layoutShift(page: Page) {
  // Shifts are only complete once loading has calmed down, so this wait comes first.
  await page.waitForLoadState('networkidle')
  return page.evaluate(
    () =>
      new Promise<number>(resolve => {
        const noted = new PerformanceObserver(list =>
          resolve(list.getEntries().reduce((sum, entry) => sum + (entry as unknown as { value: number }).value, 0)),
        )
        // "buffered" also delivers the shifts from before the observer existed; without it, those
        // of the first drawing would be lost.
        noted.observe({ type: 'layout-shift', buffered: true })
        // Without any shift the observer never reports, so after 500 ms the result is 0. If the
        // sum came first, this late call changes nothing, as a promise settles once.
        setTimeout(resolve, 500, 0)
      }),
  )
}

for (const [name, { lang, dated, sorted }] of Object.entries(people)) {
  const { articleCard, blocklist, card, controller, service, taball, topPosts } = langLib[lang]

  const chooseStream = async (page: Page, view: string) => {
    await page.locator('#selectStreams').click()
    await modal(page).getByRole('button', { name: view, exact: true }).click()
    // The button shows the name without its " (FR)" ending: "Professionnel (FR)" in the menu is
    // "Professionnel" here.
    await expect(page.locator('#selectStreams')).toContainText(view.replace(' (FR)', ''))
  }

  test(`${name} scrolls through a stream, and chooses its dates and its order`, async ({ page }) => {
    await openFeed(page, name)
    expect(await layoutShift(page)).toBeLessThan(0.1)
    await expectAccessible(page)
    await chooseStream(page, dated)
    await expect(cards(page)).toHaveCount(18)
    // One turn of the wheel may come too early to load more, so the block is repeated until there
    // are more than the first 18 cards.
    await expect(async () => {
      await page.mouse.wheel(0, 2000)
      expect(await cards(page).count()).toBeGreaterThan(18)
    }).toPass()

    await page.locator('#dateRange').click()
    await page.getByRole('menuitemradio', { name: controller.threeDays }).click()
    await expect(page.locator('#dateRange')).toContainText(controller.threeDays)
    await expect(cards(page).first()).toBeVisible()

    if (!sorted) return
    await chooseStream(page, sorted)
    await choose(page, topPosts.sidropdown4, topPosts.sidropdown2)
    const clicks = cards(page).getByText(new RegExp(`${articleCard.clicks}\\s?:`))
    await expect(clicks.first()).toBeVisible()
    // This call doesn't wait for anything, so the check above has to see a figure first.
    const figures = await clicks.allTextContents()
    // Takes the first number and drops its separators, so "1,234" gives 1234, also with the narrow
    // or no-break spaces of French. A text without digits counts as 0.
    const count = (text: string) => Number(text.match(/\d+([,\u00a0\u202f]\d{3})*/)?.[0].replace(/\D/g, '') ?? 0)
    const counts = figures.map(count)
    // The copy matters: `sort` works in place, and without it the list would be compared with
    // itself and always match.
    expect(counts).toEqual([...counts].sort((a, b) => b - a))
    await expectAccessible(page)
  })

  test(`${name} likes, hides and keeps articles`, async ({ page }) => {
    await openFeed(page, name)
    await chooseStream(page, dated)
    const article = cards(page).nth(1)
    const title = await titleOf(article)
    // Positions change from stream to stream, so the article is found again by its title.
    const same = cards(page).filter({ hasText: title })

    const like = article.getByRole('button', { name: card.like })
    await like.click()
    await expect(like).toHaveAttribute('aria-pressed', 'true')

    await article.getByRole('button', { name: articleCard.articleOptions }).click()
    await page.getByRole('menuitem', { name: controller.addBookmark }).click()
    await alertDialog(page).getByRole('button', { name: controller.btnOk }).click()
    await chooseStream(page, service.bookmarks)
    await expect(same).toHaveCount(1)

    await chooseStream(page, dated)
    const hidden = cards(page).first()
    // The title has to be read before hiding, because `hidden` means whichever card is first at
    // that moment.
    const gone = await titleOf(hidden)
    await hidden.getByRole('button', { name: card.lessOfThis }).click()
    await page.getByRole('menuitem', { name: blocklist.hideArticleTitleButton }).click()
    await alertDialog(page).getByRole('button', { name: blocklist.buttonRemoveOne }).click()
    await expect(cards(page).filter({ hasText: gone })).toHaveCount(0)

    await chooseStream(page, service.previouslyHiddenArticles)
    await expect(cards(page).getByRole('heading')).toHaveText([gone])
    await expectAccessible(page)
    await cards(page).getByRole('button', { name: card.lessOfThis }).click()
    await page.getByRole('menuitem', { name: blocklist.undoFeedbackButton }).click()
    await expect(cards(page)).toHaveCount(0)
    await expect(main(page)).toContainText(taball.noHiddenArticlesMsg)
    await chooseStream(page, dated)
    await expect(cards(page).filter({ hasText: gone })).toHaveCount(1)
  })
}

/** The first visible card and its position. */
const place = (page: Page) =>
  page.evaluate(() => {
    // A card that ends within the top 70 pixels is passed over: with bottoms at 65 and 420, the
    // second is taken.
    const card = [...document.querySelectorAll('main article')].find(card => card.getBoundingClientRect().bottom > 70)
    return { title: card?.querySelector('h3')?.textContent, top: card?.getBoundingClientRect().top ?? 0 }
  })

test('"back" returns to the same place in the feed', async ({ page }) => {
  await openFeed(page, 'member')
  for (let step = 0; step < 8; step++) {
    await page.evaluate(() => window.scrollBy(0, 600))
    await page.waitForTimeout(50)
  }
  const before = await place(page)
  await page.getByRole('navigation').getByRole('link', { name: 'Settings' }).click()
  // Going back makes sense only once the feed has really been left.
  await expect(cards(page)).toHaveCount(0)
  await page.goBack()
  // Cards have fractional heights, but scroll positions are whole pixels.
  await expect
    .poll(async () => {
      const { title, top } = await place(page)
      // With another card on top, this yields its title, which can't pass as a number, so polling
      // goes on. For the same card, tops of 112.4 and 110.9 give 1.5, which is within the limit.
      return title === before.title ? Math.abs(top - before.top) : title
    })
    .toBeLessThan(3)

  // After a reload, the list starts at the top.
  await page.goForward()
  // Waiting for the title makes sure that the reload hits the settings and not the feed.
  await expect(page).toHaveTitle(/^Settings/)
  await page.reload()
  await expect(page).toHaveTitle(/^Settings/)
  await page.goBack()
  await expect(cards(page).first()).toBeInViewport()
  expect(await page.evaluate(() => window.scrollY)).toBe(0)
})

test('on a phone, a stream fills the page, with a "Back" button at the foot', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 800 })
  await openFeed(page, 'member')
  await page.getByRole('link', { name: 'More Professional' }).click()
  await expect(page.getByRole('heading', { name: 'Professional', level: 1 })).toBeVisible()
  await expect(page.getByRole('navigation')).toBeHidden()
  await expect(cards(page).first()).toBeVisible()
  await expectAccessible(page)
  await page.getByRole('button', { name: 'Back', exact: true }).click()
  await expect(page.getByRole('link', { name: 'More Professional' })).toBeVisible()
})
