/*
 * Shows a deployment problem as plain text, or else sets policy and language before it loads and
 * starts the app.
 */
import { deploymentProblem } from '@/platform/deployment'
import { startLanguage } from '@/platform/launch/lastStart'
import { setPolicy } from '@/platform/policy'

const page = document.getElementById('app')!
const problem = deploymentProblem()
if (problem) page.textContent = problem
else {
  setPolicy()
  document.documentElement.lang = startLanguage()
  void import('@/shell/engage/start').then(({ start }) => start(page))
}
