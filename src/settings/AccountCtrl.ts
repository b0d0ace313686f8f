/*
 * Ties each notification switch to a choice that shows the user's setting and saves it when
 * written. Beside the switches it builds two titled groups, e-mail and push, whose rows pair the
 * key of a switch with its label. Rows are filtered by what the user is offered, while the
 * switches themselves exist in either case.
 */
import { computed } from 'vue'
import { langDoc } from '@/session/LangService'
import type { NotificationSwitches } from '@/session/types/UserSettings'
import { showNotificationHistory, user, useSavedChoice } from '@/session/UserData'

type Preference = keyof NotificationSwitches

/**
 * Reading copes with a record without notifications and gives false. Writing needs that table to
 * be there; isOffered hides every row when it is missing.
 */
const preference = (key: Preference) =>
  useSavedChoice(
    'notificationUpdates',
    ({ notifications }) => !!notifications?.[key],
    ({ notifications }, on) => (notifications![key] = on),
  )

/** The communication preferences: notifications by e-mail and on the phone. */
export function AccountCtrl() {
  const preferences = {
    readNotify: preference('readNotify'),
    queueNotify: preference('queueNotify'),
    reportNotify: preference('reportNotify'),
    achievementsNotify: preference('achievementsNotify'),
    recommendNotify: preference('recommendNotify'),
    readPushNotify: preference('readPushNotify'),
    queuePushNotify: preference('queuePushNotify'),
    firstCardPushNotify: preference('firstCardPushNotify'),
  }

  /** The server leaves out preferences that it doesn't offer; two others depend on the user's rights. */
  function isOffered(key: Preference) {
    const { notifications, entTools } = user.settings
    // Needs both rights: with allowDelegation alone the row stays hidden.
    if (key === 'recommendNotify' && !(entTools?.allowDelegation && entTools.allowDel)) return false
    if (key === 'firstCardPushNotify' && !showNotificationHistory()) return false
    // Tells a missing preference from one that is switched off: false is still offered, null and
    // undefined are not.
    return notifications?.[key] != null
  }

  const groups = computed(() => {
    const { account } = langDoc
    const email: [Preference, string][] = [
      ['readNotify', account.read],
      ['queueNotify', account.queueEmpty],
      ['reportNotify', account.weeklyReport],
      ['achievementsNotify', account.achievements],
      ['recommendNotify', account.recommend],
    ]
    const push: [Preference, string][] = [
      ['readPushNotify', account.read],
      ['queuePushNotify', account.queueEmpty],
      ['firstCardPushNotify', account.featuredCard],
    ]
    // A group stays in the list with its title even when no row is left in it.
    return [
      { title: account.emailNotification, rows: email.filter(([key]) => isOffered(key)) },
      { title: account.pushNotification, rows: push.filter(([key]) => isOffered(key)) },
    ]
  })

  return { preferences, groups }
}
