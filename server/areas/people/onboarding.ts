import { html } from 'hono/html'
import { answerPage } from '../../page'
import { accountOf, area, settingsOf } from '../../world'
import { libraryFor } from '../content/library'
import { interestLanguage } from './interests'

/** The first steps of a new user. */
export const onboarding = area()

/** New members can't share before the compliance engine knows their accounts. */
onboarding.get('/forceCompliance', c => {
  const { entTools, intro, profile } = settingsOf(c)
  return c.json({ isforced: !!entTools?.compliance && !!intro, email: profile?.email })
})

/** The newcomer shares an X account with a colleague, so it can't be the only way to sign in. */
onboarding.get('/validateNetworkLogins', c => c.json(accountOf(c).name !== 'newcomer'))

onboarding.get('/getIndustries', c =>
  c.json(
    ['Accounting', 'Banking', 'Financial Services', 'Health Care', 'Insurance', 'Real Estate', 'Software'].map(
      name => ({ name }),
    ),
  ),
)

onboarding.get('/analyseProfiles', c => c.json({}))

onboarding.post('/setOnboardingCompleted', c => {
  delete settingsOf(c).intro
  return c.json({})
})

onboarding.post('/updateName', c => {
  const profile = settingsOf(c).profile
  if (profile && profile.firstName === profile.email) profile.firstName = profile.email.split(/[.@]/)[0]!
  return c.json({})
})

const TRENDING = 8

onboarding.get('/getTrendingArticles', c => {
  const lang = interestLanguage(c)
  const articles = libraryFor(c).filter(article => article.streamType === 'PROF' && article.lang === lang)
  return c.json(
    articles.slice(0, TRENDING).map(({ statistics, ...article }) => ({
      ...article,
      clicks: statistics?.clicks ?? 0,
      posts: statistics?.shares ?? 0,
      topTerms: article.Content?.split(', ').map((text, index) => ({ text, score: String(1 / (index + 1)) })),
    })),
  )
})

onboarding.get('/sample/linkedin-logout', c =>
  answerPage(c, 'Signed out of LinkedIn', html`<p>Go back to Amplisto and connect the other account.</p>`),
)
