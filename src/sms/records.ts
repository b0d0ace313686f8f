/** A contact of the user's text messages. */
export interface SmsContact {
  /** As the server keeps it: the key of the conversation. Empty in a new message without a recipient. */
  number: string
  /** When it is empty, the number is shown. */
  name: string
  /** How many incoming messages are unread; −1 while there is no conversation yet. */
  newMsgs: number
  lastMsg?: string
  lastMsgTime?: string
  /** "SALESFORCE" for a contact of the organisation's CRM. */
  source?: string
  /** The contact refused to be texted, or hasn't agreed yet. */
  optedOut?: boolean
}

/** A system message says that the contact agreed or refused to be texted ("cmd"), or was asked or told about it. */
export type SysMessageType = 'optin_cmd' | 'optout_cmd' | 'optin_msg' | 'optout_msg' | 'first_optin_msg'

export const leavesOptedOut: Record<SysMessageType, boolean> = {
  optin_cmd: false,
  optout_msg: false,
  optout_cmd: true,
  optin_msg: true,
  first_optin_msg: true,
}

/** How many characters a text can have. */
export const MOST_CHARACTERS = 1600

export interface SmsMessage {
  /** "self" for the user's own messages. */
  uid: string
  message: string
  timeStamp: number
  number: string
  name: string
  incoming: boolean
  source?: string
  // The server adds the rest.
  smsuid?: string
  /** The id for deleting it. */
  docId?: string
  /** "error" when it wasn't delivered. */
  status?: string
  sysMessageType?: SysMessageType
  /** This client adds it to a text that can't be sent as it is. */
  isRefused?: boolean
}

export interface SmsContactSuggestion {
  name: string
  /** As its source writes it. */
  number: string
  source?: string
  optedOut: boolean
}

export interface SmsReport {
  id: string
  name: string
}

export interface SmsReportContact {
  id: string
  name: string
  number: string
}

export interface SmsOptIn {
  /** The question whether a new contact wants to be texted. */
  message: string
  /** "OUT": new contacts have to agree before they get anything else. */
  smsOptDefault: 'IN' | 'OUT'
}
