/*
 * Lets a tester queue a sample message and plays the service's part in delivering it. /sample/tell
 * picks a message by type and puts it either in the account's settings or in a separate slot for
 * phones, which /appServerMsgCheck empties. The reaction counts are a second, independent state
 * per account, shown by one route and reset by another.
 */
import type { ServerMessage } from '../../src/session/types/ServerMessage'
import { area, perAccount, settingsOf } from '../world'

/** What the service tells by itself: messages at the next start, and new reactions to one's posts. */
export const messages = area()

/**
 * The keys are the values that /sample/tell accepts as `type`, and each equals the type of its
 * message. The 404 answer lists them, so a new entry shows up there by itself.
 */
const samples: Record<string, ServerMessage> = {
  modal: {
    type: 'modal',
    title: 'Planned maintenance',
    message: 'Amplisto is away on <b>Sunday</b> from 6 to 7 in the morning. Scheduled posts go out afterwards.',
  },
  login: { type: 'login', message: 'Your account has moved. Please sign in again.' },
  route: {
    type: 'route',
    alertType: 'confirm',
    title: 'New in your settings',
    message: 'You can now choose which notifications you get. Have a look?',
    route: 'main.settings.notifications',
  },
  versionUpdate: {
    type: 'versionUpdate',
    title: 'There is a new version',
    message: 'Please update the app to go on sharing.',
    allowClose: true,
    link: '/sample/store?of=android',
  },
  FacebookPersonal: {
    type: 'FacebookPersonal',
    title: 'Add a Facebook Page',
    message: 'Facebook no longer accepts posts from apps on personal profiles.',
  },
  SocialNetworkDisconnect: {
    type: 'SocialNetworkDisconnect',
    title: 'LinkedIn needs your permission again',
    message: '[Publisher], your connection to LinkedIn ends in 5 days. Refresh it to keep your posts going out.',
    network: 'LinkedIn',
    disconnectType: 'default',
    daysRem: 5,
  },
  domainBlocked: {
    type: 'domainBlocked',
    message: 'Your organisation no longer allows content from ledgerdaily.example.',
  },
}

/**
 * Holds one message at most: a second one replaces a first that was not fetched yet. Null means
 * that nothing waits.
 */
const forPhones = perAccount(() => ({ message: null as ServerMessage | null }))

/** The next start shows a message of this type; with `to=phone` only the phone app does. */
messages.get('/sample/tell', c => {
  const message = samples[c.req.query('type') ?? '']
  if (!message) return c.text(`Choose a type: ${Object.keys(samples).join(', ')}`, 404)
  if (c.req.query('to') === 'phone') forPhones(c).message = message
  else settingsOf(c).serverMsg = message
  return c.redirect('/')
})

// Delivers a message once. It is read before the slot is cleared, so this answer still carries it
// and the next one is null.
messages.post('/appServerMsgCheck', c => {
  const { message } = forPhones(c)
  forPhones(c).message = null
  return c.json(message)
})

const reactions = perAccount(() => ({ totalLikes: 5, totalComments: 2, notifications: [{ nid: 'n-reactions' }] }))

messages.get('/notification/getSocialStatsNotifications', c => c.json(reactions(c)))
// Once the user has seen the reactions, the counts stay at zero for this account, as the stored
// object itself is changed.
messages.post('/notification/updateViewedSocialStatsNotification', c => {
  Object.assign(reactions(c), { totalLikes: 0, totalComments: 0, notifications: [] })
  return c.json({})
})
