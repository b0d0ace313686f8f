import type { NetworkKey } from './NetworkAccount'
import type { ServerMessage } from './ServerMessage'

/** Why one network or page did not take a share that was sent at once. */
export interface ShareNowError {
  /** 1 and 2: authorisation lost, 3: no compliance account, 4: profile check failed, 5: profile pending or expired. */
  tcStatus: 1 | 2 | 3 | 4 | 5
  type: NetworkKey
  companyId?: string | null
  message?: string
}

export interface ErrorAnswer {
  valid?: false
  error?: 'linkedin-init' | 'oauth-enterprise' | 'accOwnErr' | 'oldVersion' | 'pdfScan' | (string & {})
  /** Markup, or "noConnection" for the connection modal. */
  message?: string
  allowClose?: boolean
  /** A lost connection that isn't worth a modal. */
  inPassing?: boolean
  msg?: string
  serverMsg?: ServerMessage
}

/** What the error modal explains: an answer that refused, or the networks that a share did not reach. */
export type ErrorRecord = ErrorAnswer | ShareNowError[]
