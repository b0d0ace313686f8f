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

const platform = () => (device.platform === 'ios' ? 'ios' : 'android')

let newAppVer = false

/** What every sign-in in the phone app goes on with: the server's word to this version, and push messages. */
export function registerPushandCheckVersion() {
  const version = local.get('installedAppVer')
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
    await storeDeviceToken(await device.push.register(), allowed)
  } catch (error) {
    tellFailure(`Error initializing push notification: ${error}`)
  }
}

const tellFailure = (body: string) => void showAlert(body, undefined, 'Push Notification Error')

/** Tells the server by which id it reaches this phone, when that, the application or the person has changed. */
export async function storeDeviceToken(id: string | null, permGranted?: boolean) {
  const prevId = local.get('deviceId')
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
  if (!isRecord(answer) || 'valid' in answer) return
  if (id) local.set('deviceId', id)
  else local.remove('deviceId')
  local.set('deviceOwner', getUUID())
}

const waiting = 'notification'

/** Takes a push message; it waits while nobody is signed in. */
export function receiveNotification(message: PushMessage) {
  local.write(waiting, message)
  if (root.userSignedIn) void loadNotification()
}

async function loadNotification() {
  const notification = local.read<PushMessage>(waiting)
  local.remove(waiting)
  if (!notification) return
  logUser('pushNotify', { notification, device: platform() })
  await loadNotificationMessage(notification, platform())
  if (notification.event === 'error') tellFailure(`Error occurred: ${notification.message}`)
}
