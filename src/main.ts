import { deployment, deploymentProblem } from '@/platform/deployment'
import { sendEarlyRequests, expectsFeed } from '@/platform/launch/earlyRequests'
import { startLanguage } from '@/platform/launch/lastStart'
import { setPolicy } from '@/platform/policy'
import { session } from '@/platform/storage'
import { parts } from '@/texts/parts'

const page = document.getElementById('app')!
const lang = startLanguage()

/** Shows why the app can't start. Its texts and styles aren't loaded yet. */
function explain(problem: string) {
  page.setAttribute('role', 'alert')
  page.style.cssText = 'padding: 24px; font: 0.9375rem/1.45 system-ui, sans-serif'
  page.textContent = problem
}

function begin() {
  setPolicy()
  sendEarlyRequests()
  // The lists of a new page begin at their top, so the router must not restore old scroll positions. An empty record is
  // faster than none: without one, the router throws and catches an error, for which browsers read all of the code again.
  session.write('vue-router:scroll', {})
  // Until the user's record is loaded, this is the page's language.
  document.documentElement.lang = lang
  const texts = parts[lang].first()
  import('@/shell/start')
    .then(({ start }) => start(page))
    .catch(error => {
      explain(
        lang === 'fr'
          ? `${deployment.appTitle} n’a pas pu se charger. Vérifiez votre connexion, puis rechargez la page.`
          : `${deployment.appTitle} couldn’t be loaded. Please check your connection, then reload the page.`,
      )
      throw error
    })
  // The menus need the texts, and are drawn before the feed.
  texts
    .then(async () => {
      if (expectsFeed()) await import('@/feed/HomeFeed.vue')
    })
    .catch(() => {})
}

const problem = deploymentProblem()
if (problem) explain(problem)
else begin()
