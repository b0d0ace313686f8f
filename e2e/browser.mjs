import { execFileSync, spawnSync } from 'node:child_process'
import { accessSync, constants, existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { chromium } from '@playwright/test'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']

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
 * The Chromium or Chrome that drives the browser tests: the one named by the setting CHROMIUM, else one on the PATH,
 * else Playwright's own.
 * @returns {string | undefined}
 */
export function findBrowser() {
  const onPath = (process.env.PATH ?? '').split(delimiter).flatMap(folder => names.map(name => join(folder, name)))
  return (
    process.env.CHROMIUM ||
    onPath.find(runs) ||
    (existsSync(chromium.executablePath()) ? chromium.executablePath() : undefined)
  )
}

/** Brings a browser where there is none: Playwright's download, else the system's packages when we may install them. */
function bringBrowser() {
  const quiet = /** @type {const} */ ({ stdio: 'ignore' })
  if (spawnSync('npx', ['playwright', 'install', 'chromium'], quiet).status === 0 && findBrowser()) return
  if (process.getuid?.() !== 0) return
  try {
    execFileSync('apt-get', ['update'], quiet)
    execFileSync('apt-get', ['install', '-y', 'chromium'], quiet)
  } catch {
    // Told below: there still is no browser.
  }
}

if (process.argv[1] && import.meta.url === pathToFileURL(process.argv[1]).href) {
  if (!findBrowser()) bringBrowser()
  if (!findBrowser()) {
    console.error(
      'The browser tests need Chromium or Chrome: install one, or name its program in the setting CHROMIUM.',
    )
    process.exit(1)
  }
}
