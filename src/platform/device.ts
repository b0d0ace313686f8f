/** Another app on the phone: its package on Android, its scheme on iOS. */
export interface PhoneApp {
  android: string
  ios: string
}

/** The browser by which some organisations reach their own pages. */
export const BBAccess: PhoneApp = { android: 'com.good.gdgma', ios: 'access://' }

/** A push message as the phone hands it over. */
export interface PushMessage {
  title?: string
  message?: string
  /** iOS: "error" tells about a failure of the push service itself. */
  event?: string
  additionalData: {
    /** The text on iOS, whose `message` is the title. */
    body?: string
    link?: string
    linkType?: string
    /** One of the person's shares. */
    sURL?: string
    /** The sender of a text message. */
    contact?: string
    foreground?: boolean
  }
}

/** Somebody in the phone's address book. */
export interface DeviceContact {
  name: string
  phones: { type: string; value: string }[]
}

/** What happens to the phone app while it runs. */
export interface DeviceEvents {
  pause(): void
  resume(): void
  /** A link to the app's own scheme, also the one that started it. */
  openURL(link: string): void
  notification(message: PushMessage): void
  /** The phone couldn't register for push messages. */
  pushError(): void
}

/**
 * The phone's services as the client uses them. The app around the page supplies them as `window.deviceBridge` before
 * the page's scripts run. Every member may be missing, and in a browser all of them are: whoever asks for one must have
 * another way.
 */
export interface DeviceBridge {
  platform?: 'ios' | 'android'
  osVersion?: string
  uniqueId?: string
  /** The version that was installed from the app store. */
  appVersion?(): Promise<string>
  /** Tells the application from now on what happens, first what has happened since the start. */
  listen?(events: DeviceEvents): void
  /** A text that another app shared with this one; the phone answers the last one again each time. */
  sharedText?(): Promise<string | undefined>

  /** The system's sheet for outside pages, with its own cookies; `open` settles when the sheet is closed. */
  secureBrowser?: {
    isAvailable(): Promise<boolean>
    open(address: string, barColor: string): Promise<void>
    hide(): void
  }
  /** The system's own window for signing in, with the browser's cookies: answers the link by which the page returned. */
  authSession?(scheme: string, address: string): Promise<string>
  /** Asks for the name and the e-mail address, and answers the credential. */
  signInWithApple?(): Promise<unknown>
  /** A browser window inside the app. */
  inAppBrowser?: { open(address: string, target: string, options: string): void }
  /** The system's sheet for handing something to another app. */
  shareSheet?: { open(content: { text: string; subject?: string; picture?: string }): void }
  smsComposer?: { open(text: string): void }
  /** The address book. `pickOne` answers nothing when the person has chosen nobody. */
  contacts?: { requestPermission(): Promise<boolean>; pickOne(): Promise<DeviceContact | undefined> }
  mailComposer?: { open(mail: { to: string; subject: string; body: string }): void }
  /** Other apps; `launch` hands one an address to open. */
  apps?: { canLaunch(app: PhoneApp): Promise<boolean>; launch(app: PhoneApp, address: string): Promise<void> }

  /** Registers for push messages and answers the id under which the server reaches this phone. */
  push?: { isAllowed(): Promise<boolean>; register(): Promise<string> }

  screenReaderRuns?(): Promise<boolean>
  orientation?: { lock(to: 'portrait' | 'landscape'): void; unlock(): void }
  splashScreen?: { hide(): void }
  /** The system's own line above the app, whose texts are light unless told otherwise. */
  statusBar?: { useDarkText(): void }

  /** Keeps the application's files where a newer version can take their place. */
  codeFolder?: {
    /** Copies the installed files there once; answers the page to start from, or nothing when it already runs there. */
    moveIn(): Promise<string | undefined>
    /** Unpacks a checked package over the copy and answers the page to start from. */
    install(archive: Uint8Array): Promise<string>
    /** Leaves the running page for that one. */
    start(page: string): void
  }
}

export const device: DeviceBridge = (globalThis as { deviceBridge?: DeviceBridge }).deviceBridge ?? {}
