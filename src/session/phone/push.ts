/*
 * Does the phone's work after a sign-in: it asks for the server's message, registers the phone for
 * push messages and shows a notification that has been waiting. The three run side by side, and
 * none is awaited by the caller. Local storage remembers which id, user and version were last
 * dealt with, and holds the waiting notification; `newAppVer` carries a noticed update to the next
 * registration.
 */
import { device, type PushMessage } from '@/platform/device'
import { local } from '@/platform/storage'
import { showAlert } from '../alerts'
import { isRecord, post } from '../http'
import { loadNotificationMessage } from '../messages/pushMessages'
import { doServerMsg } from '../messages/serverMessages'
import { root } from '../root'
import type { ServerMessage } from '../types/ServerMessage'
import { logUser } from '../usageLog'
import { checkForFTimeMsg, getUUID } from '../UserData'

const checkServerForMsg = (installed: { ver: string; storeVer: string; deviceType: 'android' | 'ios' }) =>
  post<ServerMessage | null>('/appServerMsgCheck', installed)

/**
 * Any platform other than `ios` is reported as `android`.
 */
const platform = () => (device.platform === 'ios' ? 'ios' : 'android')

let newAppVer = false

/** Follows every sign-in in the phone app: gets the server's message for this version, and turns on push messages. */
export function registerPushandCheckVersion() {
  const version = local.get('installedAppVer')
  // With 1.0.0 remembered and 1.0.1 installed, the phone is registered again even if its id is the
  // same. This must come before `register`, which relies on the flag.
  if (version && version !== local.get('prevAppVer')) {
    local.set('prevAppVer', version)
    newAppVer = true
  }
  void askForMessage()
  void register()
  void loadNotification()
}

async function askForMessage() {
  const ver = local.get('installedAppVer') ?? ''
  const storeVer = local.get('installedStoreVer') ?? ''
  const message = await checkServerForMsg({ ver, storeVer, deviceType: platform() })
  if (!checkForFTimeMsg()) await doServerMsg(message)
}

async function register() {
  if (!device.push) return
  try {
    const allowed = await device.push.isAllowed()
    // A refused permission doesn't stop the registration; it is only reported to the server.
    await storeDeviceToken(await device.push.register(), allowed)
  } catch (error) {
    tellFailure(`Error initializing push notification: ${error}`)
  }
}

const tellFailure = (body: string) => void showAlert(body, undefined, 'Push Notification Error')

/** Sends the phone's id for push messages, if the id, the application or the user has changed. */
export async function storeDeviceToken(id: string | null, permGranted?: boolean) {
  const prevId = local.get('deviceId')
  // Skips the request only if all three are unchanged: `token-1` stored for one user is sent again
  // when another signs in.
  if (id === prevId && !newAppVer && local.get('deviceOwner') === getUUID()) return
  newAppVer = false
  const answer = await post<object>('/setDeviceID', {
    id,
    type: platform(),
    uniqueDeviceID: device.uniqueId,
    prevId,
    appVer: local.get('installedAppVer'),
    storeVer: local.get('installedStoreVer'),
    appName: root.appName,
    permGranted,
  })
  // After a refusal the stored id and owner stay as they were, so a new id or user still differs
  // and is sent next time.
  if (!isRecord(answer) || 'valid' in answer) return
  if (id) local.set('deviceId', id)
  else local.remove('deviceId')
  local.set('deviceOwner', getUUID())
}

const waiting = 'notification'

/** The message waits until a user is signed in. */
export function receiveNotification(message: PushMessage) {
  local.write(waiting, message)
  if (root.userSignedIn) void loadNotification()
}

async function loadNotification() {
  const notification = local.read<PushMessage>(waiting)
  // Removed before anything is awaited, so that a second call in the meantime can't show the same
  // message again.
  local.remove(waiting)
  if (!notification) return
  logUser('pushNotify', { notification, device: platform() })
  await loadNotificationMessage(notification, platform())
  if (notification.event === 'error') tellFailure(`Error occurred: ${notification.message}`)
}
