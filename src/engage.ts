import { deploymentProblem } from '@/platform/deployment'
import { startLanguage } from '@/platform/launch/lastStart'

const page = document.getElementById('app')!
const problem = deploymentProblem()
if (problem) page.textContent = problem
else {
  document.documentElement.lang = startLanguage()
  void import('@/shell/engage/start').then(({ start }) => start(page))
}
