/**
 * The phone's services as the client uses them. Every member may be missing, and in a browser all of them are:
 * whoever asks for one must have another way.
 */
export interface DeviceBridge {
  platform?: 'ios' | 'android'
  /** The system's sheet for outside pages, with its own cookies. */
  secureBrowser?: { open(address: string, barColor: string): void; hide(): void }
  /** A browser window inside the app. */
  inAppBrowser?: { open(address: string, target: string, options: string): void }
  smsComposer?: { open(text: string): void }
}

export const device: DeviceBridge = {}
