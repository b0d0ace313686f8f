/*
 * Takes one member through sharing an article in WebKit, where the page reaches the server through
 * a relay that the test can cut. The first press happens while the relay is down and must end in
 * the offline message; the same press then has to work once it is restored. Success is read from
 * the page's text, which must show the comment.
 */
import { expect, test } from '@playwright/test'
import { setTimeout } from 'node:timers/promises'
import { langLib } from '@/texts'
import { connectionTo, hasWebKit, openWebKit } from './webKit'

test('in Safari’s engine, a member shares an article with own words, also after a lost connection', async () => {
  if (!hasWebKit) console.log('There is no test in Safari’s engine: it needs the packages webkit2gtk-driver and xvfb.')
  test.skip(!hasWebKit)
  // Playwright sets this variable from the port that the preview server reports.
  const connection = await connectionTo(process.env.SERVED_PORT!)
  const page = await openWebKit(390, 860)
  try {
    await page.open(`${connection.url}/auth/sample?as=member`)
    await expect.poll(page.text).toContain('Edit & share')
    connection.lose()
    await page.press('Edit & share')
    await expect.poll(page.text).toContain(langLib.EN.service.offline)
    connection.restore()

    // Any sooner, it would be the second press of a double click.
    await setTimeout(600)
    await page.press('Edit & share')
    await page.type('Write a comment', 'What clients ask for.')
    await page.press('Choose a day')
    await page.press('Next month')
    await page.press('15 available')
    await page.press('Choose a time')
    await page.press('Set')
    await page.press('Submit')
    await expect.poll(page.text).toContain('What clients ask for.')
  } finally {
    page.close()
    connection.close()
  }
})
