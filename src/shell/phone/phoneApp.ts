/*
 * Wires the phone's events to the app: links, notifications, pausing, resuming and the return of
 * the connection. At the start and on each resume it also looks for a text that another app has
 * shared, and leaves it in `root.urlIntent`. Results of probing the device go into `root` as well,
 * while screen rotation follows the window's size and `root.isVideoPlaying`.
 */
import { watch } from 'vue'
import { deployment } from '@/platform/deployment'
import { BBAccess, device, type PhoneApp } from '@/platform/device'
import { handleOpenURL, receiveIntents } from '@/platform/launch/deepLinks'
import { session } from '@/platform/storage'
import { loadOAuth } from '@/session/auth/callback'
import { receiveNotification, storeDeviceToken } from '@/session/phone/push'
import { root } from '@/session/root'
import { arrivingIntents } from './arrivingIntents'
import { noteTyping, pause, reloadFromAppResume } from './resume'

const RESUME_DELAY = 1000
const SPLASH_SCREEN = 1000

/** Connects the phone's services, and follows the app into the background and back. */
export function startPhoneApp() {
  // The receivers are registered before the device's events are listened to, so a link reported
  // from then on finds them in place.
  receiveIntents({ ...arrivingIntents, loadOAuth })
  void takeSharedText()
  void probeDevice()
  noteTyping()
  device.listen?.({
    pause,
    resume: () => setTimeout(resume, RESUME_DELAY),
    openURL: handleOpenURL,
    notification: receiveNotification,
    pushError: () => void storeDeviceToken(null),
  })
  window.addEventListener('online', () => void reloadFromAppResume())
  const header = getComputedStyle(document.documentElement).getPropertyValue('--header').trim()
  // Matches white in hex form only, such as "#fff" or "#FFFFFF"; a header colour written as
  // "white" leaves the status bar as it is.
  if (/^#fff(fff)?$/i.test(header)) device.statusBar?.useDarkText()
  lockOrientation()
  window.addEventListener('orientationchange', lockOrientation)
  watch(() => root.isVideoPlaying, lockOrientation)
  setTimeout(() => device.splashScreen?.hide(), SPLASH_SCREEN)
}

async function probeDevice() {
  root.appleSigninInstalled = !!device.signInWithApple
  const cellTrust: PhoneApp = { android: 'com.celltrust.sl2_bb', ios: deployment.cellTrustScheme }
  // Each answer has its own catch, so one failing probe counts as false without spoiling the
  // others. A missing plugin gives undefined, which ends up as false too.
  const [reader, secureSms, browser] = await Promise.all(
    [device.screenReaderRuns?.(), device.apps?.canLaunch(cellTrust), device.apps?.canLaunch(BBAccess)].map(answer =>
      Promise.resolve(answer).catch(() => false),
    ),
  )
  root.voiceTouchAcc = !!reader
  root.cellTrustAppInstalled = !!secureSms
  root.BBAccessInstalled = !!browser
}

async function resume() {
  // Comes first, so that a newly shared text is already in `root` when the reload goes on to open
  // what is waiting.
  await takeSharedText()
  await reloadFromAppResume()
}

/** Composes from a text that another app has shared. The phone answers the same text again, even after a reload. */
async function takeSharedText() {
  const text = await device.sharedText?.().catch(() => undefined)
  if (!text || text === session.get('lastUrlIntent')) return
  session.set('lastUrlIntent', text)
  root.urlIntent = text
}

const PHONE_SIZE = 736

/** Phones stay upright, except for a video. Tablets may turn. */
function lockOrientation() {
  // The shorter side doesn't change when the device turns. A window of 390 × 844 gives 390 and is
  // locked; 768 × 1024 gives 768 and may turn.
  if (Math.min(window.innerHeight, window.innerWidth) > PHONE_SIZE) device.orientation?.unlock()
  else device.orientation?.lock(root.isVideoPlaying ? 'landscape' : 'portrait')
}
