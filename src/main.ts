import { deploymentProblem } from '@/platform/deployment'

const problem = deploymentProblem()
const page = document.getElementById('app')!

if (problem) {
  page.setAttribute('role', 'alert')
  page.textContent = problem
} else {
  const { start } = await import('@/shell/start')
  await start(page)
}
