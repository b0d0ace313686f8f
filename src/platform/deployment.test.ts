/*
 * Checks that the settings a page supplies are judged before the application starts, and that the
 * message names the faulty one.
 */
import { expect, test } from 'vitest'
import { deploymentProblem, type DeploymentSettings } from './deployment'

/**
 * Each case changes one complete set. `global.jsVer` is needed only outside the phone app, so the
 * last case passes without it.
 */
const complete: Partial<DeploymentSettings> = {
  app: false,
  mobile: false,
  appName: 'TLV',
  appTitle: 'Tolvaro',
  appIcon: 'img/TLV.svg',
  global: { jsVer: '1' },
}

test.each([
  [complete, undefined],
  [{ ...complete, app: undefined }, /"app" is missing/],
  [{ ...complete, mobile: 'no' as unknown as boolean }, /"mobile" is wrong/],
  [{ ...complete, global: undefined }, /"global.jsVer" is missing/],
  [{ ...complete, app: true, global: undefined }, undefined],
])('settings are checked before anything starts (%#)', (settings, problem) => {
  if (problem) expect(deploymentProblem(settings)).toMatch(problem)
  else expect(deploymentProblem(settings)).toBeUndefined()
})
