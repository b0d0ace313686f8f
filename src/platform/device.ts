/**
 * The phone's services as the client uses them. Every member may be missing, and in a browser all of them are:
 * whoever asks for one must have another way.
 */
export interface DeviceBridge {
  platform?: 'ios' | 'android'
  osVersion?: string
  /** The system's sheet for outside pages, with its own cookies; `open` settles when the sheet is closed. */
  secureBrowser?: {
    isAvailable(): Promise<boolean>
    open(address: string, barColor: string): Promise<void>
    hide(): void
  }
  /** The system's own window for signing in, with the browser's cookies: answers the link by which the page returned. */
  authSession?(scheme: string, address: string): Promise<string>
  /** A browser window inside the app. */
  inAppBrowser?: { open(address: string, target: string, options: string): void }
  smsComposer?: { open(text: string): void }
}

export const device: DeviceBridge = {}
