import { campaign } from '@/email/campaign'
import type { IntentReceiver } from '@/platform/launch/intents'
import { currentRoute, go, goInstead } from '@/session/navigation'
import { root, type RootState } from '@/session/root'
import { allowCompose, user } from '@/session/UserData'
import { keepIntents, markFollowed, waitingIntents } from '@/signin/keptIntents'

/**
 * Takes what a link asks for while the application runs. `open` leads a signed-in person to it; before, it waits: for
 * the sign-in that is under way, for one that is still to come, or for the end of the first steps.
 */
function arrive(asked: Partial<RootState>, open: () => unknown) {
  Object.assign(root, asked)
  markFollowed({})
  const { valid, intro, msg } = user.settings
  if (valid === false || intro) keepIntents()
  else if (root.userSignedIn && msg?.wt !== 1) {
    markFollowed(root)
    open()
  }
}

const openFeed = () => go('main.articles', {}, true)

/** What links to the running phone app do. */
export const arrivingIntents: Omit<IntentReceiver, 'loadOAuth'> = {
  customURLoaded(address, composeStream, composeComment, email) {
    arrive({ urlIntent: address, composeStream, composeComment, emailIntent: email ?? null }, () => {
      const meantForThem = !!email && email === user.settings.profile?.email
      return allowCompose() && meantForThem ? go('main.compose', {}, true) : openFeed()
    })
  },

  customArticleLoaded(link, sid, sURL, artid, email) {
    const asked = { articleIntent: link, streamIntent: sid, sURLIntent: sURL, artidIntent: artid, emailIntent: email }
    arrive(Object.fromEntries(Object.entries(asked).map(([name, value]) => [name, value ?? null])), openFeed)
  },

  customEcommLoaded(subscribe, schedule) {
    arrive({ ecommSubscribeIntent: subscribe ?? null, ecommScheduleIntent: schedule ?? null }, () => {
      Object.assign(root, { ecommSubscribeIntent: null, ecommScheduleIntent: null })
      const list = subscribe ? 'subscribe' : 'schedule'
      const params = campaign(list, { subscribableid: subscribe, ecommid: schedule })
      return go(`main.eCommunication.${list}`, params, true)
    })
  },

  invited() {
    if (currentRoute() === 'intro' && user.settings.valid === false) void goInstead('intro', {}, true)
  },
}

/** Leads to what was asked for while the application was in the background. */
export function openPendingIntent() {
  if (!root.userSignedIn) return keepIntents()
  const { articleIntent, urlIntent } = waitingIntents()
  markFollowed(root)
  if (articleIntent) return openFeed()
  if (urlIntent && allowCompose()) return go('main.compose', {}, true)
}
