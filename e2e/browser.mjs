import { spawnSync } from 'node:child_process'
import { accessSync, constants, existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { chromium } from '@playwright/test'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']
/** Chromium without its own windows. It needs half the time, but doesn't keep the storage of sites apart. */
const SHELL = 'chromium-headless-shell'

/** @param {string} file */
function runs(file) {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/**
 * The browser for the tests: the one in the setting CHROMIUM, else a Chromium or Chrome on the PATH, else Playwright's.
 * @param {boolean} [isWhole] not the headless shell
 * @returns {string | undefined}
 */
export function findBrowser(isWhole) {
  const folders = (process.env.PATH ?? '').split(delimiter)
  const onPath = [...(isWhole ? [] : [SHELL]), ...names].flatMap(name => folders.map(folder => join(folder, name)))
  return (
    process.env.CHROMIUM ||
    onPath.find(runs) ||
    (existsSync(chromium.executablePath()) ? chromium.executablePath() : undefined)
  )
}

/** An installed browser may still miss libraries of the system. */
async function browserStarts() {
  try {
    const browser = await chromium.launch({ executablePath: findBrowser(true) })
    await browser.close()
    return true
  } catch {
    return false
  }
}

/** Commands that install a browser, in the order in which they are tried. Only root may install system packages. */
const installCommands = [
  'npx playwright install chromium',
  ...(process.getuid?.() === 0
    ? ['npx playwright install-deps chromium', 'apt-get update && apt-get install -y chromium']
    : []),
]

async function installBrowser() {
  if (await browserStarts()) return true
  if (process.env.CHROMIUM) return false
  console.log('There is no browser for the tests yet; fetching one.')
  for (const command of installCommands) {
    spawnSync(command, { shell: true, stdio: 'ignore' })
    if (await browserStarts()) return true
  }
  return false
}

if (process.argv[1] && import.meta.url === pathToFileURL(process.argv[1]).href && !(await installBrowser())) {
  console.error('The browser tests need Chromium or Chrome: install one, or name its program in the setting CHROMIUM.')
  process.exit(1)
}
