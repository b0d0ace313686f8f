/*
 * Sends the organisation's notifications and tracks which of them are still pending for each
 * account. A notification is written on request from its sample, an article or share that fits it,
 * and texts in the user's language. The pending names form a list whose first is the active one;
 * closing or opening removes a name, and the sample page puts one in front. The full list of
 * notifications does not depend on what is pending. A separate card suggests terms to users who
 * follow none of them.
 */
import { html } from 'hono/html'
import type { Share } from '@/articles/types/Share'
import type { TermImprovementCard } from '@/articles/types/TermImprovementCard'
import type { Notification } from '@/notifications/Notification'
import type { InterfaceLanguage } from '@/session/types/DisObj'
import { answerPage } from '../../page'
import { daysAgo } from '../../sample/dates'
import { sampleNotifications, type SampleNotification, type SampleNotificationName } from '../../sample/notifications'
import { languageOf, type SampleName } from '../../sample/person'
import { accountOf, area, perAccount, settingsOf, type Call } from '../../world'
import { withShareState } from '../content/articles'
import { libraryFor } from '../content/library'
import { interestLanguage } from '../people/interests'
import { termLists } from '../people/termLists'
import { reactionsOf, withReactions } from '../shares/reactions'
import { sharesOf } from '../shares/store'

/** Notifications of the organisation. */
export const notifications = area()

/** The notifications that people see when they first sign in. */
const atStart: Partial<Record<SampleName, SampleNotificationName[]>> = {
  consumer: ['banner'],
  listview: ['card', 'article'],
  french: ['article'],
}

/** The first is the active notification. */
const pendingNotifications = perAccount(({ name }): SampleNotificationName[] => [...(atStart[name] ?? [])])

/**
 * The keys are values of about that stand for one of the user's own shares. A test may return any
 * truthy value. For "post", a single post of the share must have both comments and likes.
 */
const shareTests: Record<string, (share: Share) => unknown> = {
  planned: ({ nid }) => nid === 'planned',
  document: ({ posted, shareFormat }) => posted && shareFormat === 'pdf',
  post: share =>
    share.posted &&
    !share.errorArr &&
    share.Link &&
    !share.shareFormat &&
    reactionsOf(share).some(({ comments, likes }) => comments && likes),
}

/** The article of a notification, with the state of its share. */
function articleFor(c: Call, about: SampleNotification['about']): Share | undefined {
  // A value of about without a test skips the search. When no share fits, the library is tried
  // next.
  const share = shareTests[about!] && [...sharesOf(c).values()].find(shareTests[about!]!)
  if (share) return withReactions(share)
  const news = libraryFor(c).filter(({ sid }) => sid === (languageOf(accountOf(c)) === 'fr' ? 's-news-fr' : 's-news'))
  // Apart from "film", about is read as an index into the news: "1" is the second article. A word
  // such as "planned" becomes NaN and finds no article.
  const article = about === 'film' ? news.find(({ video }) => video) : news[Number(about)]
  return article && withShareState(c)(article)
}

function writeNotification(c: Call, name: SampleNotificationName): Notification {
  // The fields about, days, alsoForConsumers and words steer the writing and are taken out, so
  // they do not reach the answer.
  const { about, days, alsoForConsumers: _, words, ...notification }: SampleNotification = sampleNotifications[name]
  // The auid and sid of the article stay out of the notification.
  const { auid, sid, ...article } = articleFor(c, about) ?? {}
  const [title, body, buttonLabel, target] = words?.[languageOf(accountOf(c))] ?? []
  // These two types carry their texts in other fields than title and body. An article without
  // words spreads undefined, which adds nothing and leaves the share's own comment in place.
  const texts: Record<string, Partial<Notification> | undefined> = {
    'Email Template': { ecommTitle: title, ecommDescription: body },
    article: words && { comment: body },
  }
  // Later fields win, so the order matters: the notification overrides the article, and the nid
  // becomes the sample's name, by which closing finds it again. The end is 14 days after the
  // start: with days at 3, it lies 11 days ahead. A target that starts with a slash becomes a full
  // address on this server.
  return {
    ...article,
    ...notification,
    nid: name,
    startDate: daysAgo(days),
    endDate: daysAgo(days - 14),
    ...(notification.type in texts ? texts[notification.type] : { title, body }),
    buttonLabel,
    buttonUrl: target?.startsWith('/') ? new URL(target, c.req.url).href : target,
  }
}

/** Users without an organisation only get those of the service itself. */
notifications.get('/notification/getAllActive', c => {
  const names = Object.keys(sampleNotifications) as SampleNotificationName[]
  // The mere presence of the key alsoForConsumers counts, not its value.
  const own = names.filter(name => settingsOf(c).entTools || 'alsoForConsumers' in sampleNotifications[name])
  const after = c.req.query('after') ?? ''
  // The dates are compared as text, so after must be written in the same format as endDate.
  return c.json(own.map(name => writeNotification(c, name)).filter(({ endDate }) => String(endDate) > after))
})

/** Stands in for the organisation's survey. */
notifications.get('/survey', c => {
  // The survey page uses the English words of the card in every language.
  const [title, body] = sampleNotifications.card.words.en
  return answerPage(
    c,
    title,
    html`<p>${body}</p>
      <p>The questions of your organisation stand here. You can close this page.</p>`,
  )
})

notifications.get('/notification/getActive', c => {
  // Asking does not use the notification up. It stays active until it is finished.
  const [active] = pendingNotifications(c)
  return c.json({ valid: true, notification: active ? writeNotification(c, active) : null })
})

// A view is acknowledged but changes nothing, so the notification stays pending.
notifications.get('/notification/view/add', c => c.json({}))

/**
 * Removes the first entry with this name, so one that was queued twice comes up again. The check
 * of the index matters: splice with -1 would remove the last entry.
 */
const finish = (c: Call) => {
  const list = pendingNotifications(c)
  const at = list.indexOf(c.req.query('nid') as SampleNotificationName)
  if (at >= 0) list.splice(at, 1)
}

/** Opening a notification finishes it. A banner stays until the user closes it. */
notifications.get('/notification/click/add', c => {
  if (c.req.query('nid') !== 'banner') finish(c)
  return c.json({})
})

notifications.get('/notification/close', c => {
  finish(c)
  return c.json({})
})

notifications.get('/sample/notify', c => {
  const name = c.req.query('as') as SampleNotificationName
  // Only the samples' own names pass, not names inherited from Object. Others would fail later,
  // when the notification is written.
  if (!Object.hasOwn(sampleNotifications, name ?? ''))
    return c.text(`Choose one: ${Object.keys(sampleNotifications).join(', ')}`, 404)
  // The new one goes in front and is active at once. Those already pending follow after it.
  pendingNotifications(c).unshift(name)
  return c.redirect('/')
})

/**
 * The terms are both shown on the card and used to decide whether to show it.
 */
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

/** Suggests terms, unless the user follows one of them already. */
notifications.get('/getTermImprovementCard', c => {
  const card = suggested[interestLanguage(c)]
  // Looks through the lists of all types and languages and compares whole terms. Following "family
  // business" hides the English card, while "pensions" does not.
  const known = Object.values(termLists(c)).some(list => list?.some(([term]) => card.terms.includes(term)))
  return c.json(known ? null : card)
})
