import { unzipSync } from 'fflate'
import { createApp, reactive } from 'vue'
import { device, type DeviceBridge, type DeviceContact, type DeviceEvents, type PushMessage } from '@/platform/device'
import { local } from '@/platform/storage'
import SimulatedPhone from './SimulatedPhone.vue'

// Simulates the phone's services, so that the phone app runs in a browser. The panel plays the phone.

interface Kept {
  platform: 'ios' | 'android'
  /** How many files are in the folder from which the app runs. */
  files: number
  /** Other apps that this one can open are installed. */
  hasApps: boolean
  /** The push message that has started the app. */
  openedBy?: PushMessage
}

const key = 'simulatedPhone'
const kept: Kept = { platform: 'android', files: 0, hasApps: true, ...local.read<Partial<Kept>>(key) }
const keep = (change: Partial<Kept>) => local.write(key, Object.assign(kept, change))

export const phone = reactive({
  platform: kept.platform,
  hasApps: kept.hasApps,
  connected: true,
  inForeground: true,
  /** The page that the system shows over the app. */
  sheet: null as { address: string; close: (callback?: string) => void } | null,
  /** While the address book is open: answers the chosen contact. */
  choosePerson: null as ((person?: DeviceContact) => void) | null,
  /** The app's calls to the phone, the newest first. */
  calls: [] as string[],
})

let app: DeviceEvents | undefined
const early: ((to: DeviceEvents) => void)[] = []

/** Reports an event to the app, as soon as it listens. */
export const tell = (event: (to: DeviceEvents) => void) => void (app ? event(app) : early.push(event))

export function choosePlatform(platform: Kept['platform']) {
  keep({ platform })
  window.location.reload()
}

export function installApps(hasApps: boolean) {
  keep({ hasApps })
  window.location.reload()
}

/** Starts the app again with a push message. */
export function openBy(message: PushMessage) {
  keep({ openedBy: message })
  window.location.reload()
}

export function leave() {
  phone.inForeground = false
  tell(to => to.pause())
}

/** Brings the app back, with the clock so many minutes later. */
export function comeBack(minutes = 0) {
  const clock = Date.now
  Date.now = () => clock() + minutes * 60_000
  phone.inForeground = true
  tell(to => to.resume())
}

const connectedFetch = window.fetch
window.fetch = (...request) =>
  phone.connected ? connectedFetch(...request) : Promise.reject(new TypeError('The simulated phone has no connection'))
Object.defineProperty(window.navigator, 'onLine', { get: () => phone.connected })

export function connect(connected: boolean) {
  phone.connected = connected
  window.dispatchEvent(new Event(connected ? 'online' : 'offline'))
}

const openSheet = (address: string) =>
  new Promise<string | undefined>(resolve => {
    phone.sheet = {
      address,
      close(callback) {
        phone.sheet = null
        resolve(callback)
      },
    }
  })

// A login page in the sheet returns with a link to the app's own scheme.
window.addEventListener('message', ({ origin, data }: MessageEvent<{ openURL?: string } | null>) => {
  const link = data?.openURL
  if (origin !== window.location.origin || !link) return
  if (phone.platform === 'ios') phone.sheet?.close(link)
  else tell(to => to.openURL(link))
})

export const addressBook: DeviceContact[] = [
  {
    name: 'Grace Lindqvist',
    phones: [
      { type: 'Mobile', value: '(555) 010-8812' },
      { type: 'Work', value: '(555) 010-8800' },
    ],
  },
  { name: 'Helen Brandt', phones: [{ type: 'Mobile', value: '(555) 010-4410' }] },
  { name: 'Amara Osei', phones: [{ type: 'Mobile', value: '555 010 7719' }] },
]

const pickPerson = () =>
  new Promise<DeviceContact | undefined>(resolve => {
    phone.choosePerson = person => {
      phone.choosePerson = null
      resolve(person)
    }
  })

const note = (call: string) => void phone.calls.unshift(call)

const simulated: DeviceBridge = {
  platform: kept.platform,
  osVersion: kept.platform === 'ios' ? '18.1' : '15',
  uniqueId: 'simulated-phone',
  appVersion: async () => '1.0.0',
  listen(events) {
    app = events
    for (const event of early.splice(0)) event(events)
  },
  secureBrowser: {
    isAvailable: async () => true,
    open: async address => void (await openSheet(address)),
    hide: () => phone.sheet?.close(),
  },
  inAppBrowser: { open: address => note(`Opened ${address}`) },
  shareSheet: { open: ({ text }) => note(`Opened the share sheet with ${text}`) },
  smsComposer: { open: text => note(`Wrote a text message: ${text}`) },
  contacts: { requestPermission: async () => true, pickOne: pickPerson },
  mailComposer: { open: ({ to, subject }) => note(`Wrote a mail to ${to}: ${subject}`) },
  apps: {
    canLaunch: async () => kept.hasApps,
    launch: async (_app, address) => note(`Launched another app with ${address}`),
  },
  statusBar: { useDarkText: () => note('Dark texts in the status bar') },
  push: { isAllowed: async () => true, register: async () => 'simulated-token' },
  codeFolder: {
    async moveIn() {
      if (kept.files) return undefined
      keep({ files: 1 })
      return '/'
    },
    async install(archive) {
      keep({ files: Object.keys(unzipSync(archive)).length })
      return '/'
    },
    start: () => window.location.reload(),
  },
}

if (kept.platform === 'ios') {
  simulated.authSession = async (_scheme, address) => {
    const callback = await openSheet(address)
    if (!callback) throw new Error('The user closed the window')
    return callback
  }
  simulated.signInWithApple = async () => ({ user: 'apple-1', email: 'ana.ferreira@mail.example' })
}

const { openedBy } = kept
if (openedBy) {
  keep({ openedBy: undefined })
  tell(to => to.notification(openedBy))
}

Object.assign(device, simulated)
createApp(SimulatedPhone).mount(document.body.appendChild(document.createElement('div')))
