import type { NetworkKey } from './NetworkAccount'

/** A message that the server has the client show once. `message` is markup. */
export interface ServerMessage {
  type:
    | 'modal'
    | 'login'
    | 'route'
    | 'versionUpdate'
    | 'FacebookPersonal'
    | 'SocialNetworkDisconnect'
    | 'domainBlocked'
    | (string & {})
  title?: string
  message: string
  alertType?: string
  route?: string
  params?: Record<string, unknown>
  allowClose?: boolean
  link?: string
  network?: NetworkKey
  disconnectType?: string
  daysRem?: number
}
