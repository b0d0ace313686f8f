/*
 * Turns the organisation's library into list rows and full messages in the requested language.
 * Issues of series aren't stored: their times are calculated from a number, the length of the step
 * and a starting day kept for each account. The ecommid of an issue is the id of its series plus
 * that number, so cutting the number off leads back to the series. Single e-mails are looked up by
 * their id first.
 */
import type { EmailMessage, Frequency, SingleMessage } from '@/email/records'
import { DAY, HOUR, inDays } from '../../sample/dates'
import { allSeries, categories, singleEmails, type Series, type SingleEmail } from '../../sample/email/library'
import { requestedLanguage } from '../../texts'
import { originOf, perAccount, type Call } from '../../world'

/** The organisation's e-mails, and when the issues of its series go out. */

const pictureOf = (c: Call, { id, picture }: SingleEmail | Series) =>
  `${originOf(c)}/pictures/article/${picture}-${id}.svg`

/**
 * Days between two issues. Even a series that varies has a fixed step, because issue times are
 * calculated from it.
 */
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

/**
 * In days. For a weekly series without a shift, issue 26 falls on the starting day, since 26 × 7 =
 * 182.
 */
const HISTORY = 182
/** When e-mails go out, in UTC: the morning in New York. */
export const MORNING = 14.5 * HOUR

/**
 * The position in allSeries shifts a series by less than one step, which spreads the series over
 * different days. A weekly one at position 9 is shifted by 2, so issue 27 comes 189 - 182 + 2 = 9
 * days after the starting day. The series must be the object from allSeries itself, or its
 * position isn't found.
 */
const issueTime = (c: Call, series: Series, n: number) => {
  const shift = allSeries.indexOf(series) % steps[series.frequency]
  return seriesClock(c).beginning + (n * steps[series.frequency] - HISTORY + shift) * DAY + MORNING
}

export interface Issue {
  /** For example "market-week-27". */
  ecommid: string
  of: Series
  at: number
}

/** The next planned issue after a moment. */
export function nextIssue(c: Call, series: Series, after: number): Issue | undefined {
  if (series.empty || series.ended) return undefined
  // The division gives the last issue that is already out, or 0 before the first, and the loop
  // steps past it. For a weekly series 20.5 days after issue 0, n starts at 2 (day 14) and ends at
  // 3 (day 21). An issue exactly at the given moment counts as gone.
  let n = Math.max(0, Math.floor((after - issueTime(c, series, 0)) / DAY / steps[series.frequency]))
  while (issueTime(c, series, n) <= after) n++
  return { ecommid: `${series.id}-${n}`, of: series, at: issueTime(c, series, n) }
}

export const seriesWith = (id: string) => allSeries.find(series => series.id === id)
/**
 * Turns "market-week-27" into "market-week". An id without a number stays as it is, so the id of a
 * series works too.
 */
const seriesOf = (ecommid: string) => seriesWith(ecommid.replace(/-\d+$/, ''))
export const singleWith = (ecommid: string) => singleEmails.find(({ id }) => id === ecommid)

/**
 * If neither an e-mail nor a series is known, the id itself serves as the title.
 */
export const titleOf = (c: Call, ecommid: string) =>
  (singleWith(ecommid) ?? seriesOf(ecommid))?.[requestedLanguage(c)][0] ?? ecommid

export function libraryRow(c: Call, email: SingleEmail | Series, issue?: Issue) {
  const lang = requestedLanguage(c)
  const [title, description] = email[lang]
  // Only series have a frequency, and that tells the two kinds apart here and below.
  const single = 'frequency' in email ? undefined : email
  // Without days of its own, an e-mail is active from 60 days ago until 300 days from now.
  const [from, until] = single?.days ?? [-60, 300]
  return {
    ecommid: single?.id ?? issue?.ecommid ?? '',
    subscribableid: single ? '' : email.id,
    title,
    subject: `${title} · Northlight`,
    description,
    image: pictureOf(c, email),
    frequency: ('frequency' in email ? email.frequency : 'onetime') as Frequency,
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

/**
 * Takes the id of a single e-mail, an issue or a series. The tags get square brackets here, which
 * the preview takes off again when it looks up the user's words.
 */
export function singleMessage(c: Call, ecommid: string): SingleMessage | undefined {
  const email = singleWith(ecommid) ?? seriesOf(ecommid)
  if (!email) return undefined
  const lang = requestedLanguage(c)
  const { title, subject, description, image, activeDate, inActiveDate, editableTemplateType } = libraryRow(c, email)
  // A fixed e-mail offers nothing to customise, whatever its id.
  const tags = editableTemplateType === 'fixed' ? [] : ecommid === 'welcome' ? everyTag : usualTags
  return {
    Title: title,
    Subject: subject,
    Description: description,
    Image: image,
    activeDate,
    inActiveDate,
    ...('reviewedFor' in email && { complianceExpiryDate: inDays(email.reviewedFor!) }),
    status: 'ended' in email ? 'inactive' : 'active',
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
  Object.entries(categories).map(([categoryid, titles]) => ({ categoryid, title: titles[requestedLanguage(c)] }))
