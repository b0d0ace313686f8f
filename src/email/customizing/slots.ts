import type { LanguageTable } from '@/texts'
import type { Slots } from '../records'

/** The places of an e-mail that take words of the person's own, and how long those may be. */

type Numbered = 1 | 2 | 3
type Label = keyof LanguageTable['eCommunication']['message']['previewModal']['label']

interface Common {
  /** What it is called in the e-mail: "editSalutation" for "[editSalutation]". */
  name: string
}

/** One takes a sentence of the organisation's, writes a line or a formatted text, or gives a link with its words. */
export type Slot = Common &
  ({ kind: 'pick' | 'line' | 'text'; label: Label; limit: number } | { kind: 'link'; number: Numbered })

export const SUBJECT_LIMIT = 100
export const ADDRESS_LIMIT = 512
export const LINK_LIMIT = 50
/** What is picked is as long as the organisation made it; only paragraphs have to keep to what one may write there. */
const ANY = Infinity
const PARAGRAPH = 1000

const paragraph = (number: Numbered): Slot[] => [
  {
    name: `editBodyParagraph${number}Selection`,
    kind: 'pick',
    label: `bodyParagraph${number}Selection`,
    limit: PARAGRAPH,
  },
  { name: `editBodyParagraph${number}`, kind: 'text', label: `bodyParagraph${number}`, limit: PARAGRAPH },
  { name: `editHyperLink${number}`, kind: 'link', number },
]

/** In the order in which they are asked for. */
export const slots: Slot[] = [
  { name: 'editSalutationSelection', kind: 'pick', label: 'salutationSelection', limit: ANY },
  { name: 'editSalutation', kind: 'line', label: 'salutation', limit: 30 },
  { name: 'editIntroSelection', kind: 'pick', label: 'introduction', limit: ANY },
  { name: 'editOpeningIntro', kind: 'text', label: 'introduction', limit: 500 },
  { name: 'editHeadlineSelection', kind: 'pick', label: 'headlineSelection', limit: ANY },
  { name: 'editHeadline', kind: 'text', label: 'headline', limit: 200 },
  { name: 'editSubheadlineSelection', kind: 'pick', label: 'subheadlineSelection', limit: ANY },
  { name: 'editSubheadline', kind: 'text', label: 'subheadline', limit: 200 },
  ...([1, 2, 3] as const).flatMap(paragraph),
  { name: 'editClosingCommentSelection', kind: 'pick', label: 'closingComment', limit: ANY },
  { name: 'editClosingComment', kind: 'text', label: 'closingComment', limit: 1000 },
  { name: 'editClosingSalutation', kind: 'text', label: 'closingSalutation', limit: 500 },
]

/** Every field of those places, as the server lists them. */
export const fields = `editSalutation editSalutationSelection editIntroSelection editOpeningIntro editHeadline
  editHeadlineSelection editSubheadline editSubheadlineSelection editBodyParagraph1 editBodyParagraph1Selection
  editBodyParagraph2 editBodyParagraph2Selection editBodyParagraph3 editBodyParagraph3Selection editClosingComment
  editClosingCommentSelection editHyperLink1Url editHyperLink1Label editHyperLink2Url editHyperLink2Label
  editHyperLink3Url editHyperLink3Label editClosingSalutation`.split(/\s+/)

/** The person's own words by their fields. */
export type Words = Partial<Record<string, string>>

export const toCollection = (words: Words): Slots => fields.map(name => ({ key: `[${name}]`, value: words[name] }))
export const toWords = (collection: Slots = []): Words =>
  Object.fromEntries(collection.map(({ key, value }) => [key.replace(/[[\]]/g, ''), value]))

/** How long a text is for its limit: formatting doesn't count. */
export const lengthOf = (markup = '') => markup.replace(/<[^>]+>/g, '').length
