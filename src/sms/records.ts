/** Somebody with whom the person exchanges text messages. */
export interface SmsContact {
  /** As the server keeps it; it names the conversation. Empty while the recipient is still to be chosen. */
  number: string
  /** May be empty: the number stands in its place then. */
  name: string
  /** Incoming messages that nobody has read; −1 while there is no conversation yet. */
  newMsgs: number
  lastMsg?: string
  lastMsgTime?: string
  /** "SALESFORCE" when they come from the organisation's CRM. */
  source?: string
  /** They don't want to be texted, or haven't agreed to it yet. */
  optedOut?: boolean
}

/** What a system message records: somebody agreed or refused, or was asked or told about it. */
export type SysMessageType = 'optin_cmd' | 'optout_cmd' | 'optin_msg' | 'optout_msg' | 'first_optin_msg'

/** Whether the contact may not be texted after it. */
export const leavesOptedOut: Record<SysMessageType, boolean> = {
  optin_cmd: false,
  optout_msg: false,
  optout_cmd: true,
  optin_msg: true,
  first_optin_msg: true,
}

export interface SmsMessage {
  /** "self" for the person's own messages. */
  uid: string
  message: string
  timeStamp: number
  number: string
  name: string
  incoming: boolean
  source?: string
  // What the server adds.
  smsuid?: string
  /** By which it is deleted. */
  docId?: string
  /** "error": it wasn't delivered. */
  status?: string
  sysMessageType?: SysMessageType
}

/** Somebody whom a search has found, with the number as its source writes it. */
export interface SmsContactSuggestion {
  name: string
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

/** The client's word to new recipients, and whether they have to agree before anything else ("OUT"). */
export interface SmsOptIn {
  message: string
  smsOptDefault: 'IN' | 'OUT'
}
