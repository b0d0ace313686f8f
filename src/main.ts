import { deployment, deploymentProblem } from '@/platform/deployment'
import { sendEarlyRequests, expectsFeed } from '@/platform/launch/earlyRequests'
import { startLanguage } from '@/platform/launch/lastStart'
import { session } from '@/platform/storage'
import { parts } from '@/texts/parts'

const page = document.getElementById('app')!
const language = startLanguage()
const french = (language ?? navigator.language).startsWith('fr')

/** Says why nothing starts, without the texts and styles that would have come with the application. */
function explain(problem: string) {
  page.setAttribute('role', 'alert')
  page.style.cssText = 'padding: 24px; font: 15px/1.45 system-ui, sans-serif'
  page.textContent = problem
}

function begin() {
  sendEarlyRequests()
  // A new page has new lists, which begin at their top: the router must not go to where one was in the old ones.
  // Without a record its attempt to read one fails, and the browser reads all of the code again to note where.
  session.write('vue-router:scroll', {})
  // Until the person's record is there, this is the language of the page.
  const lang = language === 'fr' ? 'fr' : 'en'
  document.documentElement.lang = lang
  parts[lang].first().catch(() => {})
  import('@/shell/start')
    .then(({ start }) => start(page))
    .catch(error => {
      explain(
        french
          ? `${deployment.appTitle} n’a pas pu se charger. Vérifiez votre connexion, puis rechargez la page.`
          : `${deployment.appTitle} couldn’t be loaded. Please check your connection, then reload the page.`,
      )
      throw error
    })
  if (expectsFeed()) import('@/feed/HomeFeed.vue').catch(() => {})
}

const problem = deploymentProblem()
if (problem) explain(problem)
else begin()
