import { html } from 'hono/html'
import type { Notification } from '../../../src/notifications/NotificationService'
import type { TermImprovementCard } from '../../../src/session/AppSettings'
import type { InterfaceLanguage } from '../../../src/session/types/DisObj'
import { answerPage } from '../../page'
import type { SampleName } from '../../sample/people'
import { area, perAccount, settingsOf, type Call } from '../../world'
import { libraryFor } from '../content/articles'
import { interestLanguage, termLists } from '../people/interests'

/** What the organisation tells its people above and among their articles. */
export const notifications = area()

/** One for each way in which a notification can show; `/sample/notify?as=modal` brings it up. */
const samples = {
  modal: {
    type: 'Text',
    style: 'modal',
    title: 'Spring campaign starts today',
    body: 'Subscribe to the stream, and its articles are shared for you through the season.',
    buttonLabel: 'See the campaign',
    buttonUrl: 'main/articles/Spring campaign',
  },
  banner: {
    type: 'Text',
    style: 'banner',
    title: 'Your colleagues read this week’s picks 1,200 times',
    body: 'Share one today while they are fresh.',
    buttonLabel: 'Show me',
    buttonUrl: 'main/articles/Trending',
  },
  card: {
    type: 'Text',
    style: 'card',
    title: 'Tell us what you think',
    body: 'Three questions about the new reports. It takes a minute.',
    buttonLabel: 'Open the survey',
    buttonUrl: '/survey',
  },
  article: { type: 'article', style: 'card' },
  story: { type: 'article', style: 'modal', comment: 'Proud of what this team has built. #northlight' },
  reactions: { type: 'Text', style: 'card', sysGenNotification: true, title: 'New reactions to your posts' },
} satisfies Record<string, Omit<Notification, 'nid'>>

type SampleNotification = keyof typeof samples

/** Who finds which one at the start. */
const atStart: Partial<Record<SampleName, SampleNotification[]>> = {
  consumer: ['banner'],
  listview: ['card', 'article'],
  french: ['article'],
}

/** What an account hasn't finished with; the first is the active one. */
const waiting = perAccount(({ name }): SampleNotification[] => [...(atStart[name] ?? [])])

function write(c: Call, name: SampleNotification): Notification {
  const notification: Notification = { nid: name, ...samples[name] }
  const { buttonUrl } = notification
  if (buttonUrl?.startsWith('/')) return { ...notification, buttonUrl: new URL(buttonUrl, c.req.url).href }
  if (notification.type !== 'article') return notification
  const stream = settingsOf(c).disObj?.lang === 'fr' ? 's-news-fr' : 's-news'
  const { auid: _, sid: __, ...article } = libraryFor(c).find(({ sid }) => sid === stream)!
  return { ...article, ...notification }
}

/** Where the organisation's own survey would be. */
notifications.get('/survey', c =>
  answerPage(
    c,
    samples.card.title,
    html`<p>${samples.card.body}</p>
      <p>The questions of your organisation stand here. You can close this page.</p>`,
  ),
)

notifications.get('/notification/getActive', c => {
  const [active] = waiting(c)
  return c.json({ valid: true, notification: active ? write(c, active) : null })
})

notifications.get('/notification/view/add', c => c.json({}))

const finish = (c: Call) => {
  const list = waiting(c)
  const at = list.indexOf(c.req.query('nid') as SampleNotification)
  if (at >= 0) list.splice(at, 1)
}

/** Whoever has followed a notification is done with it; a banner stays until it is closed. */
notifications.get('/notification/click/add', c => {
  if (c.req.query('nid') !== 'banner') finish(c)
  return c.json({})
})

notifications.get('/notification/close', c => {
  finish(c)
  return c.json({})
})

notifications.get('/sample/notify', c => {
  const name = c.req.query('as') as SampleNotification
  if (!(name in samples)) return c.text(`Choose one: ${Object.keys(samples).join(', ')}`, 404)
  waiting(c).unshift(name)
  return c.redirect('/')
})

const suggested: Record<InterfaceLanguage, TermImprovementCard> = {
  en: {
    title: 'Nothing to share yet?',
    body: 'People with interests like yours also follow:',
    buttonLabel: 'Add these interests',
    terms: ['financial education', 'sustainable investing', 'family business'],
  },
  fr: {
    title: 'Rien à partager pour l’instant ?',
    body: 'Les personnes qui ont des centres d’intérêt semblables aux vôtres suivent aussi :',
    buttonLabel: 'Ajouter ces centres d’intérêt',
    terms: ['éducation financière', 'placements durables', 'entreprise familiale'],
  },
}

/** Terms for those who don't follow them already. */
notifications.get('/getTermImprovementCard', c => {
  const card = suggested[interestLanguage(c)]
  const known = Object.values(termLists(c)).some(list => list?.some(([term]) => card.terms.includes(term)))
  return c.json(known ? null : card)
})
