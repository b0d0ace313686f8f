import { campaign } from '@/email/campaign'
import { isSameEmail } from '@/platform/address'
import type { IntentReceiver } from '@/platform/launch/deepLinks'
import type { LaunchIntents } from '@/platform/launch/intents'
import { tellNoAccess } from '@/session/alerts'
import { canOpen, currentRoute, go, goInstead } from '@/session/navigation'
import { root } from '@/session/root'
import { allowCompose, user } from '@/session/UserData'
import { keepIntents, markFollowed, waitingIntents } from '@/signin/keptIntents'

/**
 * Takes what a link asks for while the app runs. `open` opens it for a signed-in user. Otherwise it waits until the user
 * has signed in, or has finished the first steps.
 */
function arrive(asked: Partial<LaunchIntents>, open: () => unknown) {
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

export const arrivingIntents: Omit<IntentReceiver, 'loadOAuth'> = {
  customURLoaded(asked) {
    arrive(asked, () => {
      const isForUser = !!asked.emailIntent && isSameEmail(asked.emailIntent, user.settings.profile?.email)
      return allowCompose() && isForUser ? go('main.compose', {}, true) : openFeed()
    })
  },

  customArticleLoaded: asked => arrive(asked, openFeed),

  customEcommLoaded(asked) {
    arrive(asked, () => {
      Object.assign(root, { ecommSubscribeIntent: null, ecommScheduleIntent: null })
      const subscribableid = asked.ecommSubscribeIntent ?? undefined
      const ecommid = asked.ecommScheduleIntent ?? undefined
      const list = subscribableid ? 'subscribe' : 'schedule'
      const route = `main.eCommunication.${list}`
      return canOpen(route) ? go(route, campaign(list, { subscribableid, ecommid }), true) : tellNoAccess()
    })
  },

  invited() {
    if (currentRoute() === 'intro' && user.settings.valid === false) void goInstead('intro', {}, true)
  },
}

/** Opens what was asked for while the app was in the background. */
export function openPendingIntent() {
  if (!root.userSignedIn) return keepIntents()
  const { articleIntent, urlIntent } = waitingIntents()
  markFollowed(root)
  if (articleIntent) return openFeed()
  if (urlIntent && allowCompose()) return go('main.compose', {}, true)
}
