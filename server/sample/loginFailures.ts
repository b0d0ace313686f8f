/*
 * Lists sample login failures under the outcome code that each one belongs to. A code has a list
 * because the same outcome can come with different details, or differ between visitors and
 * members. The table is plain data; the optional fields narrow down where an entry applies, and an
 * entry without them applies everywhere.
 */
import type { OutcomeCode } from '@/session/auth/outcomes'

/** A way in which a login can fail, with what the client gets to know about it. */
export interface LoginFailure {
  /**
   * Not unique: both entries of twma have the same label and differ in their audience and details.
   */
  label: string
  /**
   * Values are strings throughout, so a flag is written 'true' or 'false', and several accounts
   * are joined by a comma.
   */
  details?: Record<string, string>
  /** Only for visitors, or only for users who connect a network. */
  only?: 'visitor' | 'member'
  /** Only for X, or only for single sign-on. */
  on?: 'TW' | 'SSO'
}

/**
 * Several entries hold this very object, so a change to the details of one would show in the
 * others. Entries that need more fields spread it into a new object.
 */
const northlight = { entNames: 'Northlight Advisory' }

/**
 * The Record type demands a list for every outcome code, so a new code doesn't compile until it
 * has an entry here.
 */
export const loginFailures: Record<OutcomeCode, LoginFailure[]> = {
  t: [{ label: 'The network refuses' }],
  tExp: [{ label: 'The permission has expired' }],
  unf: [{ label: 'Nobody here uses this network account', only: 'visitor' }],
  sunf: [{ label: 'Nobody here has this name', only: 'visitor' }],
  iau: [{ label: 'The account is inactive', only: 'visitor' }],
  uaa: [{ label: 'The account was activated before', only: 'visitor' }],
  mc: [
    {
      label: 'Several accounts match',
      details: { accounts: 'maya.lindgren@northlight.example,ana.ferreira@mail.example' },
      only: 'visitor',
    },
    { label: 'One other account matches', details: { accounts: 'ana.ferreira@mail.example' }, only: 'visitor' },
  ],
  cc: [
    { label: 'Somebody new, without an account', only: 'visitor' },
    { label: 'A colleague whom the administrator knows by another address', details: { st: 'ent' }, only: 'visitor' },
  ],
  uie: [{ label: 'The organisation takes the account over', details: northlight, only: 'visitor' }],
  fsso: [{ label: 'The organisation wants single sign-on', details: northlight, only: 'visitor' }],
  dna: [
    {
      label: 'The organisation accepts no such e-mail address',
      details: { ...northlight, email: 'advocacy@northlight.example' },
      only: 'visitor',
    },
  ],
  sre: [
    {
      label: 'Single sign-on reports an error',
      details: { code: 'Responder', code2: 'AuthnFailed', msg: 'The certificate is out of date.' },
      only: 'visitor',
      on: 'SSO',
    },
  ],
  wwl: [{ label: 'The account belongs to Brevano', details: { wl: 'Brevano' }, only: 'visitor' }],
  nafp: [{ label: 'The plug-in can’t create accounts', only: 'visitor' }],
  ne: [{ label: 'Back without a word' }],
  uiop: [
    { label: 'Somebody else has connected this network account', details: northlight, only: 'member' },
    { label: 'Another organisation has this network account', details: { ...northlight, st: '' } },
  ],
  twma: [
    { label: 'Several people use this X account', details: { lb: 'true' }, only: 'visitor', on: 'TW' },
    { label: 'Several people use this X account', details: { lb: 'false' }, only: 'member', on: 'TW' },
  ],
  nnt: [{ label: 'This X account is connected already', only: 'member', on: 'TW' }],
}
