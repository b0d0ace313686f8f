import type { LanguageTable } from '@/texts'
import type { Slots } from '../records'

/** The slots are the parts of an e-mail that the user may fill with their own words. */

type Numbered = 1 | 2 | 3
type Label = keyof LanguageTable['eCommunication']['message']['previewModal']['label']

/**
 * `pick`: one of the organisation's sentences; `line`: plain text on one line; `text`: formatted text; `link`: an
 * address with its label.
 */
export type Slot =
  | { name: string; kind: 'pick' | 'line' | 'text'; label: Label; limit: number }
  | { name: string; kind: 'link'; number: Numbered }

export const SUBJECT_LIMIT = 100
export const ADDRESS_LIMIT = 512
export const LINK_LIMIT = 50
const NO_LIMIT = Infinity
const PARAGRAPH_LIMIT = 1000

const paragraph = (number: Numbered): Slot[] => [
  {
    name: `editBodyParagraph${number}Selection`,
    kind: 'pick',
    label: `bodyParagraph${number}Selection`,
    limit: PARAGRAPH_LIMIT,
  },
  { name: `editBodyParagraph${number}`, kind: 'text', label: `bodyParagraph${number}`, limit: PARAGRAPH_LIMIT },
  { name: `editHyperLink${number}`, kind: 'link', number },
]

/** In the order of the form. */
export const slots: Slot[] = [
  { name: 'editSalutationSelection', kind: 'pick', label: 'salutationSelection', limit: NO_LIMIT },
  { name: 'editSalutation', kind: 'line', label: 'salutation', limit: 30 },
  { name: 'editIntroSelection', kind: 'pick', label: 'introduction', limit: NO_LIMIT },
  { name: 'editOpeningIntro', kind: 'text', label: 'introduction', limit: 500 },
  { name: 'editHeadlineSelection', kind: 'pick', label: 'headlineSelection', limit: NO_LIMIT },
  { name: 'editHeadline', kind: 'text', label: 'headline', limit: 200 },
  { name: 'editSubheadlineSelection', kind: 'pick', label: 'subheadlineSelection', limit: NO_LIMIT },
  { name: 'editSubheadline', kind: 'text', label: 'subheadline', limit: 200 },
  ...([1, 2, 3] as const).flatMap(paragraph),
  { name: 'editClosingCommentSelection', kind: 'pick', label: 'closingComment', limit: NO_LIMIT },
  { name: 'editClosingComment', kind: 'text', label: 'closingComment', limit: 1000 },
  { name: 'editClosingSalutation', kind: 'text', label: 'closingSalutation', limit: 500 },
]

/** All fields of the slots, in the order in which the server expects them. */
export const fields = `editSalutation editSalutationSelection editIntroSelection editOpeningIntro editHeadline
  editHeadlineSelection editSubheadline editSubheadlineSelection editBodyParagraph1 editBodyParagraph1Selection
  editBodyParagraph2 editBodyParagraph2Selection editBodyParagraph3 editBodyParagraph3Selection editClosingComment
  editClosingCommentSelection editHyperLink1Url editHyperLink1Label editHyperLink2Url editHyperLink2Label
  editHyperLink3Url editHyperLink3Label editClosingSalutation`.split(/\s+/)

/** The user's words by their field. */
export type Words = Partial<Record<string, string>>

export const toCollection = (words: Words): Slots => fields.map(name => ({ key: `[${name}]`, value: words[name] }))
export const toWords = (collection: Slots = []): Words =>
  Object.fromEntries(collection.map(({ key, value }) => [key.replace(/[[\]]/g, ''), value]))

/** Formatting doesn't count towards the limit. */
export const lengthOf = (markup = '') => markup.replace(/<[^>]+>/g, '').length
