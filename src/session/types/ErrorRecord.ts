import type { NetworkKey } from './NetworkAccount'
import type { ServerMessage } from './ServerMessage'

/** Why a network or page refused a share that was sent at once. */
export interface ShareNowError {
  /** 1 and 2: authorisation lost, 3: no compliance account, 4: profile check failed, 5: profile pending or expired. */
  tcStatus: 1 | 2 | 3 | 4 | 5
  type: NetworkKey
  companyId?: string | null
  message?: string
}

export interface ErrorAnswer {
  valid?: false
  /** "otherUser": the request names another user than its session's. */
  error?:
    | 'linkedin-init'
    | 'otherUser'
    | 'oauth-enterprise'
    | 'accOwnErr'
    | 'oldVersion'
    | 'pdfScan'
    | 'tooLarge'
    | (string & {})
  /** Markup, or "noConnection" for the connection modal. */
  message?: string
  allowClose?: boolean
  /** The lost connection is only mentioned briefly, without a modal. */
  inPassing?: boolean
  msg?: string
  serverMsg?: ServerMessage
}

/** What the error modal explains: a refusal, or the networks that have refused a share. */
export type ErrorRecord = ErrorAnswer | ShareNowError[]
