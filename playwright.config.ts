/*
 * Has Playwright build and serve the app, then run the tests against the port that the server
 * reports. The named group in `wait` becomes `SERVED_PORT`, from which `baseURL` is made.
 */
import { defineConfig } from '@playwright/test'
import { findBrowser } from './e2e/browser.mjs'

/**
 * Only the port asked for. It also names the output folders, so runs with different ports don't
 * overwrite each other's files.
 */
const port = process.env.E2E_PORT ?? '4180'

export default defineConfig({
  testDir: 'e2e',
  outputDir: `test-results/${port}`,
  fullyParallel: true,
  workers: '75%',
  // Long enough for a busy machine.
  timeout: 60_000,
  expect: { timeout: 15_000 },
  forbidOnly: !!process.env.CI,
  retries: process.env.CI ? 1 : 0,
  reporter: 'list',
  use: {
    baseURL: `http://localhost:${process.env.SERVED_PORT}`,
    viewport: { width: 1280, height: 860 },
    locale: 'en-CA',
    timezoneId: 'America/Toronto',
    trace: 'on-first-retry',
    launchOptions: { executablePath: findBrowser() },
  },
  webServer: {
    command: 'npx vite build --bypass-lock && npx vite preview --bypass-lock --no-strictPort',
    // If the port is taken, the next free one is used.
    wait: { stdout: /localhost:\S*?(?<served_port>\d{4,})/ },
    env: { PORT: port, OUT_DIR: `dist/e2e-${port}`, GALLERY: 'yes' },
    timeout: 120_000,
  },
})
