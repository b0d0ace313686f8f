/*
 * Holds sample messages of the service and hands them out, and also answers for notices of new
 * reactions. The sample page picks a message by type and stores it in one of three places: for
 * visitors, for the phone app or in the user's settings. The phone app collects its message
 * through a check that also clears it. Reactions are kept per account and drop to zero once they
 * are viewed.
 */
import type { ServerMessage } from '@/session/types/ServerMessage'
import { fillText } from '@/texts/fillText'
import { daysAgo } from '../../sample/dates'
import { textsFor } from '../../texts'
import { area, isOwnAccount, perAccount, perWorld, settingsOf, type Call } from '../../world'

/** Messages of the service at the next start, and notices of new reactions. */
export const messages = area()

/**
 * These two values fill the placeholders in the texts and also go out as fields of the disconnect
 * message, so text and data agree.
 */
const network = 'LinkedIn'
const daysRem = 5

/**
 * Built anew for each call, because the texts depend on who is asking. The keys are the types that
 * the sample page accepts.
 */
function sampleMessages(c: Call): Record<string, ServerMessage> {
  const { customSearch, serverMessages, settingMessages, social } = textsFor(c)
  const fill = (text: string) => fillText(text, { '[Network]': network, '[Days]': daysRem, '[feed]': 'Ledger Daily' })
  // The disconnect message has two wordings, one for the user's own account and one for somebody
  // who acts for another.
  return {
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
      title: settingMessages.serverMsgTitle,
      message: settingMessages.serverMsg,
      allowClose: true,
      link: '/sample/store?of=android',
    },
    FacebookPersonal: {
      type: 'FacebookPersonal',
      title: serverMessages.facebookPersonalTitle,
      message: serverMessages.facebookPersonal,
    },
    SocialNetworkDisconnect: {
      type: 'SocialNetworkDisconnect',
      title: fill(social.socialTokenErrorTitleDays),
      message: fill(isOwnAccount(c) ? social.socialTokenErrorBody : social.networkDisconnectDelegateSoon),
      network,
      disconnectType: 'default',
      daysRem,
    },
    domainBlocked: { type: 'domainBlocked', message: fill(customSearch.domainBlockedMsg2) },
  }
}

/** What a visitor is told at the next start. */
export const visitorMessage = perWorld(() => ({ message: undefined as ServerMessage | undefined }))

/**
 * Kept apart from the message in the settings, so one meant for the phone does not show up there.
 */
const phoneMessage = perAccount(() => ({ message: null as ServerMessage | null }))

/** Shows a message of this type at the next start; with `to=phone` only in the phone app. */
messages.get('/sample/tell', c => {
  // A Map finds only the listed types. Looking up a plain object would also find inherited names
  // such as "constructor".
  const message = new Map(Object.entries(sampleMessages(c))).get(c.req.query('type') ?? '')
  if (!message) return c.text(`Choose a type: ${Object.keys(sampleMessages(c)).join(', ')}`, 404)
  // Without a signed-in person the message goes to the visitor, whatever the query says about a
  // phone.
  if (!c.get('person')) visitorMessage(c).message = message
  else if (c.req.query('to') === 'phone') phoneMessage(c).message = message
  else settingsOf(c).serverMsg = message
  return c.redirect('/')
})

messages.post('/appServerMsgCheck', c => {
  // The message is read before it is cleared, so it is delivered once. The next check gets null.
  const { message } = phoneMessage(c)
  phoneMessage(c).message = null
  return c.json(message)
})

/**
 * New users hold this very object as their reactions, so it must not be changed in place.
 */
const noReactions = { totalLikes: 0, totalComments: 0, notifications: [] as { nid: string }[] }

/** New users have no posts with reactions yet. */
const reactions = perAccount(({ settings }) =>
  settings.origLoginDate! > daysAgo(1)
    ? noReactions
    : { totalLikes: 5, totalComments: 2, notifications: [{ nid: 'n-reactions' }] },
)

messages.get('/notification/getSocialStatsNotifications', c => c.json(reactions(c)))
messages.post('/notification/updateViewedSocialStatsNotification', c => {
  // Overwrites the fields of the account's object, so the next request for the notices reads zeros
  // and an empty list.
  Object.assign(reactions(c), noReactions)
  return c.json({})
})
