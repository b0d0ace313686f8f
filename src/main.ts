import { deployment, deploymentProblem } from '@/platform/deployment'
import { local } from '@/platform/storage'

const page = document.getElementById('app')!

/** Says why nothing starts, without the texts and styles that would have come with the application. */
function explain(problem: string) {
  page.setAttribute('role', 'alert')
  page.style.cssText = 'padding: 24px; font: 15px/1.45 system-ui, sans-serif'
  page.textContent = problem
}

const problem = deploymentProblem()
if (problem) explain(problem)
else {
  try {
    const { start } = await import('@/shell/start')
    await start(page)
  } catch (error) {
    explain(
      (local.get('language') ?? navigator.language).startsWith('fr')
        ? `${deployment.appTitle} n’a pas pu se charger. Vérifiez votre connexion, puis rechargez la page.`
        : `${deployment.appTitle} couldn’t be loaded. Please check your connection, then reload the page.`,
    )
    throw error
  }
}
