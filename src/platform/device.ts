/** Another app on the phone, by its package on Android and its scheme on iOS. */
export interface PhoneApp {
  android: string
  ios: string
}

/** The browser in which some organisations open their own pages. */
export const BBAccess: PhoneApp = { android: 'com.good.gdgma', ios: 'access://' }

export interface PushMessage {
  title?: string
  message?: string
  /** "error" on iOS: the push service itself has failed. */
  event?: string
  additionalData: {
    /** The text on iOS, where `message` is the title. */
    body?: string
    link?: string
    linkType?: string
    /** One of the user's shares. */
    sURL?: string
    /** The sender of a text message. */
    contact?: string
    foreground?: boolean
  }
}

export interface DeviceContact {
  name: string
  phones: { type: string; value: string }[]
}

/** What happens to the phone app while it runs. */
export interface DeviceEvents {
  pause(): void
  resume(): void
  /** A link to the app's own scheme, also the link that started the app. */
  openURL(link: string): void
  notification(message: PushMessage): void
  /** The phone couldn't register for push messages. */
  pushError(): void
}

/**
 * The phone's services. The app around the page supplies them as `window.deviceBridge` before the page's scripts run.
 * Any of them may be missing, and in a browser all are: the client works without them.
 */
export interface DeviceBridge {
  platform?: 'ios' | 'android'
  osVersion?: string
  uniqueId?: string
  /** The version that was installed from the app store. */
  appVersion?(): Promise<string>
  /** Reports events from now on, and first those since the start. */
  listen?(events: DeviceEvents): void
  /** The last text that another app shared with this one; the phone answers it again each time. */
  sharedText?(): Promise<string | undefined>

  /** The system's sheet for outside pages, with its own cookies; `open` settles when the sheet is closed. */
  secureBrowser?: {
    isAvailable(): Promise<boolean>
    open(address: string, barColor: string): Promise<void>
    hide(): void
  }
  /** The system's own window for signing in, with the browser's cookies. Answers the link that led back to the app. */
  authSession?(scheme: string, address: string): Promise<string>
  /** Asks for name and e-mail address, and answers the credential. */
  signInWithApple?(): Promise<unknown>
  /** A browser window inside the app. */
  inAppBrowser?: { open(address: string, target: string, options: string): void }
  shareSheet?: { open(content: { text: string; subject?: string; picture?: string }): void }
  smsComposer?: { open(text: string): void }
  /** The address book. `pickOne` answers nothing when the user closes it. */
  contacts?: { requestPermission(): Promise<boolean>; pickOne(): Promise<DeviceContact | undefined> }
  mailComposer?: { open(mail: { to: string; subject: string; body: string }): void }
  /** `launch` opens an address in the other app. */
  apps?: { canLaunch(app: PhoneApp): Promise<boolean>; launch(app: PhoneApp, address: string): Promise<void> }

  /** `register` answers the id by which the server reaches this phone. */
  push?: { isAllowed(): Promise<boolean>; register(): Promise<string> }

  screenReaderRuns?(): Promise<boolean>
  orientation?: { lock(to: 'portrait' | 'landscape'): void; unlock(): void }
  splashScreen?: { hide(): void }
  /** The system's line above the app. Its texts are light by default. */
  statusBar?: { useDarkText(): void }

  /** The folder from which the app runs, where newer code can replace its files. */
  codeFolder?: {
    /** Copies the installed files there and answers the page to start from. Answers nothing once the app runs there. */
    moveIn(): Promise<string | undefined>
    /** Unpacks a package that has been checked, and answers the page to start from. */
    install(archive: Uint8Array): Promise<string>
    start(page: string): void
  }
}

export const device: DeviceBridge = (globalThis as { deviceBridge?: DeviceBridge }).deviceBridge ?? {}
