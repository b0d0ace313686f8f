import { execFileSync } from 'node:child_process'
import { chromium } from '@playwright/test'
import { preview } from 'vite'
import { findBrowser } from '../e2e/browser.mjs'

// Builds the app into its own folder and measures it in Chromium: a first visit with an empty cache, the same on a slow
// phone, how fast the share tools open and react to a key, the size of the engage build, and a long scroll through the
// home feed.

const outDir = 'dist/bench'

execFileSync('npx', ['vite', 'build', '--bypass-lock', '--outDir', outDir, '--logLevel', 'warn'], { stdio: 'inherit' })
const server = await preview({ build: { outDir }, preview: { port: 4190, strictPort: false }, logLevel: 'warn' })
const address = server.resolvedUrls?.local[0] ?? ''
const browser = await chromium.launch({ executablePath: findBrowser(true) })

const slowPhone = {
  cpu: 4,
  network: { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 90_000 },
}

/**
 * Opens a page in a new browser profile, by default a user's home feed. `ready` is the time until its first card was on
 * the screen, in ms.
 * @param {string} user
 * @param {typeof slowPhone} [slow]
 */
async function openPage(user, slow, path = '', shows = 'article') {
  const context = await browser.newContext({ viewport: { width: 1280, height: 860 } })
  await context.request.get(`${address}auth/sample?as=${user}`, { maxRedirects: 0 })
  const page = await context.newPage()
  if (slow) {
    const devtools = await context.newCDPSession(page)
    await devtools.send('Network.enable')
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: slow.cpu })
    await devtools.send('Network.emulateNetworkConditions', slow.network)
  }

  await page.addInitScript(shows => {
    const watcher = new MutationObserver(() => {
      if (!document.querySelector(shows)) return
      watcher.disconnect()
      performance.mark('drawn')
    })
    watcher.observe(document, { childList: true, subtree: true })
  }, shows)

  await page.goto(address + path)
  // The first card may be drawn before the page is painted, or after.
  const moments = await page.waitForFunction(() => {
    const [drawn, painted] = ['drawn', 'first-contentful-paint'].map(name => performance.getEntriesByName(name)[0])
    return drawn && painted && [drawn.startTime, painted.startTime]
  })
  return { page, context, ready: Math.round(Math.max(...((await moments.jsonValue()) || []))) }
}

/** The size of the scripts and styles that a page needed until it showed, without what it loads ahead later. */
function bytesNeeded() {
  const drawn = performance.getEntriesByName('drawn')[0]?.startTime ?? Infinity
  const files = /** @type {PerformanceResourceTiming[]} */ (performance.getEntriesByType('resource'))
  return files
    .filter(({ name, startTime }) => /\.(js|css)$/.test(name) && startTime < drawn)
    .reduce((sum, { transferSize }) => sum + transferSize, 0)
}

const kB = (/** @type {number} */ bytes) => `${(bytes / 1000).toFixed(1)} kB`

const plain = await openPage('member')
console.log(`script and style until the feed shows   ${kB(await plain.page.evaluate(bytesNeeded))}`)
console.log(`first cards                             ${plain.ready} ms`)

// Until then the code of the share tools is loaded as well.
await plain.page.waitForTimeout(3000)
const opened = await plain.page.evaluate(async () => {
  const start = performance.now()
  document.querySelector(/** @type {'button'} */ ('.share-foot .edit'))?.click()
  while (!document.querySelector('.share-tools textarea')) await new Promise(requestAnimationFrame)
  return performance.now() - start
})
console.log(`share tools after the tap               ${opened.toFixed(0)} ms`)

const LONG_COMMENT = 2900
const typed = await plain.page.evaluate(async length => {
  for (const toggle of document.querySelectorAll(/** @type {'button'} */ ('.share-tools [aria-pressed="false"]')))
    toggle.click()
  const area = document.querySelector(/** @type {'textarea'} */ ('.share-tools textarea'))
  if (!area) return NaN
  const type = async (/** @type {string} */ text) => {
    const start = performance.now()
    area.setRangeText(text, area.value.length, area.value.length, 'end')
    area.dispatchEvent(new InputEvent('input', { bubbles: true }))
    await new Promise(resolve => setTimeout(resolve))
    return performance.now() - start
  }
  await type('What clients ask for. '.repeat(length / 22))
  const keys = []
  for (const key of 'and then some more #advice') keys.push(await type(key))
  return Math.max(...keys)
}, LONG_COMMENT)
console.log(`a key in a long comment, at the most    ${typed.toFixed(0)} ms`)
await plain.context.close()

const slow = await openPage('member', slowPhone)
console.log(`first cards, slow processor and network ${slow.ready} ms`)
await slow.context.close()

const engage = await openPage('member', undefined, 'engage.html?page=unreadable', '.dialog')
console.log(`script and style of the engage build    ${kB(await engage.page.evaluate(bytesNeeded))}`)
await engage.context.close()

const ARTICLES = 400

/**
 * Scrolls quickly through a list of articles. Answers how long each frame took, and how many articles were drawn by
 * then.
 * @param {number} most
 */
async function scrollThrough(most) {
  const frame = () => new Promise(requestAnimationFrame)
  const drawn = document.getElementsByTagName('article')
  const frames = []
  for (let last = await frame(), waited = 0; drawn.length < most && waited < 300;) {
    const before = window.scrollY
    window.scrollBy(0, 90)
    const now = await frame()
    frames.push({ took: now - last, drawn: drawn.length })
    last = now
    waited = window.scrollY > before ? 0 : waited + 1
  }
  return frames
}

// This user's feed is a single list.
const long = await openPage('listview')
await long.page.waitForTimeout(1000)
const frames = await long.page.evaluate(scrollThrough, ARTICLES)
const reached = frames.at(-1)?.drawn ?? 0
for (const [part, from, to] of /** @type {const} */ ([
  ['first', 0, reached / 2],
  ['last', reached / 2, Infinity],
])) {
  const times = frames.filter(({ drawn }) => drawn > from && drawn <= to).map(({ took }) => took)
  const longest = Math.max(...times).toFixed(0)
  const late = times.filter(took => took > 50).length
  const label = `scrolling ${reached} articles, ${part} half`
  console.log(`${label.padEnd(39)} longest frame ${longest} ms, ${late} of ${times.length} over 50 ms`)
}
await long.context.close()

await browser.close()
await server.close()
