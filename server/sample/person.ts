/*
 * Lists the sample users with a description of each, and pairs such a name with that user's
 * settings.
 */
import type { InterfaceLanguage } from '@/session/types/DisObj'
import type { UserSettings } from '@/session/types/UserSettings'

/** The people you can sign in as. */
export const sampleNames = {
  member: 'a member with every right and every network',
  listview:
    'a member with the other layout of cards and share tools, whose shares need no review; also administers delegation',
  consumer: 'a person without an organisation',
  owner:
    'an account owner with delegates and recommended shares; each network needs an approval, and the X account has expired',
  delegate: 'acts for two account owners; a third one still asks for it',
  newcomer: 'a new member who reads in French, in the middle of the first steps',
  newconsumer: 'a new person without an organisation, in the middle of the first steps',
  smsonly: 'a member who may text, but not publish',
  french: 'a member whose language is French',
} as const

/**
 * Comes from the keys above, so a new name doesn't compile until people.ts has a profile and a
 * record for it.
 */
export type SampleName = keyof typeof sampleNames

export interface Person {
  name: SampleName
  settings: UserSettings
}

/**
 * Anything but 'fr' counts as English, also a missing person or missing disObj.
 */
export const languageOf = (person: Person | undefined): InterfaceLanguage =>
  person?.settings.disObj?.lang === 'fr' ? 'fr' : 'en'
