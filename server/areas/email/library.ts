import type { EmailMessage, Frequency, SingleMessage } from '@/email/records'
import { DAY, inDays } from '../../sample/dates'
import { categories, series, singleEmails, type Series, type SingleEmail } from '../../sample/email/library'
import { perAccount, settingsOf, type Call } from '../../world'

/** The organisation's e-mails, and when the issues of its series go out. */

const pictureOf = (c: Call, { id, picture }: SingleEmail | Series) =>
  `${new URL(c.req.url).origin}/pictures/article/${picture}-${id}.svg`

export const langOf = (c: Call) => ((c.req.query('lang') ?? settingsOf(c).disObj?.lang) === 'fr' ? 'fr' : 'en')

const steps: Record<Series['frequency'], number> = {
  weekly: 7,
  biweekly: 14,
  varies: 17,
  monthly: 30,
  quarterly: 91,
  annually: 365,
}

/** The issues of series count from half a year before this day. */
const seriesClock = perAccount(() => ({ beginning: Math.floor(Date.now() / DAY) * DAY }))
/** Moves all issues of series into the past. */
export const advanceSeries = (c: Call, time: number) => void (seriesClock(c).beginning -= time)

const HISTORY = 182
/** In UTC: the morning in New York. */
const HOUR_OF_DAY = 14.5

const issueTime = (c: Call, one: Series, n: number) => {
  const shift = series.indexOf(one) % steps[one.frequency]
  return seriesClock(c).beginning + (n * steps[one.frequency] - HISTORY + shift + HOUR_OF_DAY / 24) * DAY
}

export interface Issue {
  /** For example "market-week-27". */
  ecommid: string
  of: Series
  at: number
}

/** The next planned issue after a moment. */
export function nextIssue(c: Call, one: Series, after: number): Issue | undefined {
  if (one.empty || one.ended) return undefined
  let n = Math.max(0, Math.floor((after - issueTime(c, one, 0)) / DAY / steps[one.frequency]))
  while (issueTime(c, one, n) <= after) n++
  return { ecommid: `${one.id}-${n}`, of: one, at: issueTime(c, one, n) }
}

export const seriesWith = (id: string) => series.find(one => one.id === id)
const seriesOf = (ecommid: string) => seriesWith(ecommid.replace(/-\d+$/, ''))
export const singleWith = (ecommid: string) => singleEmails.find(({ id }) => id === ecommid)

export const titleOf = (c: Call, ecommid: string) =>
  (singleWith(ecommid) ?? seriesOf(ecommid))?.[langOf(c)][0] ?? ecommid

export function libraryRow(c: Call, one: SingleEmail | Series, issue?: Issue) {
  const lang = langOf(c)
  const [title, description] = one[lang]
  const single = 'frequency' in one ? undefined : one
  const [from, until] = single?.days ?? [-60, 300]
  return {
    ecommid: single?.id ?? issue?.ecommid ?? '',
    subscribableid: single ? '' : one.id,
    title,
    subject: `${title} · Northlight`,
    description,
    image: pictureOf(c, one),
    frequency: ('frequency' in one ? one.frequency : 'onetime') as Frequency,
    activeDate: inDays(from),
    inActiveDate: inDays(until),
    editableTemplateType: single?.type ?? 'fixed',
    categoryid: single?.categories ?? [],
  } satisfies Partial<EmailMessage>
}

const openings = {
  en: ['I hope that you are well.', 'There is something that I would like you to see.', 'It has been a while.'],
  fr: ['J’espère que vous allez bien.', 'J’aimerais vous montrer quelque chose.', 'Cela fait un moment.'],
}
const salutations = { en: ['Dear', 'Hello', 'Good morning'], fr: ['Bonjour', 'Bonsoir', 'Bien le bonjour'] }
const closings = {
  en: ['Call me whenever it suits you.', 'I look forward to seeing you.'],
  fr: ['Appelez-moi quand cela vous convient.', 'Au plaisir de vous revoir.'],
}

/** The parts that can be customised, in their order in the e-mail. */
const everyTag = `editSalutationSelection editSalutation editIntroSelection editOpeningIntro editHeadlineSelection
  editHeadline editSubheadline editBodyParagraph1Selection editBodyParagraph1 editHyperLink1 editBodyParagraph2
  editHyperLink2 editBodyParagraph3 editHyperLink3 editClosingCommentSelection editClosingComment
  editClosingSalutation`.split(/\s+/)
/** Most e-mails only have a few of them. */
const usualTags = ['editSalutation', 'editIntroSelection', 'editOpeningIntro', 'editClosingComment']

export function singleMessage(c: Call, ecommid: string): SingleMessage | undefined {
  const one = singleWith(ecommid) ?? seriesOf(ecommid)
  if (!one) return undefined
  const lang = langOf(c)
  const { title, subject, description, image, activeDate, inActiveDate, editableTemplateType } = libraryRow(c, one)
  const tags = editableTemplateType === 'fixed' ? [] : ecommid === 'welcome' ? everyTag : usualTags
  return {
    Title: title,
    Subject: subject,
    Description: description,
    Image: image,
    activeDate,
    inActiveDate,
    ...('reviewedFor' in one && { complianceExpiryDate: inDays(one.reviewedFor!) }),
    status: 'ended' in one ? 'inactive' : 'active',
    editableTemplateType,
    advisorEditingTags: tags.map(tag => `[${tag}]`),
    advisorEditingFields: {
      editSalutationSelection: salutations[lang],
      editIntroSelection: openings[lang],
      editHeadlineSelection: [title],
      editBodyParagraph1Selection: [description],
      editClosingCommentSelection: closings[lang],
    },
  }
}

export const categoriesOf = (c: Call) =>
  Object.entries(categories).map(([categoryid, titles]) => ({ categoryid, title: titles[langOf(c)] }))
