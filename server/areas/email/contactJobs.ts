/*
 * Takes contacts over from an uploaded CSV file or from sample data, and reports this as a job
 * with gradual progress. Both ways store their contacts at once and only then call `startJob` with
 * the finished outcome. The client then polls, and each answer shows as much of that outcome as
 * the elapsed time allows. Contacts and lists belong to the shared audience; only the last two
 * jobs are kept here.
 */
import { readFile } from 'node:fs/promises'
import { faultsOf, isBlank, linesOf, readRow, type Mapping } from '@/email/audience/import/csv'
import type { ContactJobStatus } from '@/email/records'
import * as is from '../../is'
import { parse, unreadable } from '../../request'
import { sampleContacts } from '../../sample/email/contacts'
import { textsFor } from '../../texts'
import { area, perAccount, settingsOf, type Call } from '../../world'
import { withForm } from '../shares/uploads'
import { audienceOf, comparable, createContact, isColleaguesContact, listNamed, storeContact } from './audience'

/**
 * Imports of contacts from a file or from the organisation. They take a while, and the client asks how far they are.
 */
export const jobs = area()

const LASTS = 5000
const MOST_BYTES = 2 * 1024 * 1024

type Outcome = Omit<NonNullable<ContactJobStatus['status']>, 'lastUpdated'>

interface Job extends Outcome {
  begun: number
  notified: boolean
}

/**
 * The earlier job is kept because it stays on show until the latest one appears.
 */
const jobsOf = perAccount<{ latest?: Job; before?: Job }>(() => ({}))

function startJob(c: Call, outcome: Outcome) {
  const { latest } = jobsOf(c)
  Object.assign(jobsOf(c), { before: latest, latest: { ...outcome, begun: Date.now(), notified: false } })
}

/** A new job takes a moment to appear. */
const APPEARS = 1000

/**
 * During the first second of an account's first job this is undefined, and the client is told that
 * nothing is pending.
 */
function shownJob(c: Call): Job | undefined {
  const { latest, before } = jobsOf(c)
  return latest && Date.now() < latest.begun + APPEARS ? before : latest
}

jobs.get('/e-communication/contacts/import/mostrecent', c => {
  const job = shownJob(c)
  if (!job) return c.json({ success: true, pending: false, notified: true, processed: true } satisfies ContactJobStatus)
  const done = Math.min(1, (Date.now() - job.begun) / LASTS)
  // Rounding down means that a list is complete only when the job is. After 2.5 of the 5 seconds,
  // a list of 5 shows 2 entries.
  const doneOf = <T>(list: T[]) => list.slice(0, Math.floor(list.length * done))
  return c.json({
    success: true,
    pending: done < 1,
    notified: job.notified,
    processed: done === 1,
    status: {
      lastUpdated: new Date(job.begun + done * LASTS).toISOString(),
      processedList: doneOf(job.processedList),
      successList: doneOf(job.successList),
      existingList: doneOf(job.existingList),
      failList: doneOf(job.failList),
    },
  } satisfies ContactJobStatus)
})

jobs.post('/e-communication/contacts/import/notified', c => {
  // Marks the job that the client can see, so a newer one that hasn't appeared yet will still be
  // announced.
  const job = shownJob(c)
  if (job) job.notified = true
  return c.json({})
})

const namesIn = (cell: string) => cell.split('|').filter(name => name.trim())

function importLines(c: Call, lines: string[], mapping: Mapping): Outcome {
  const texts = textsFor(c).eCommunication.contact
  const { contacts, lists } = audienceOf(c)
  const known = new Map([...contacts.values()].map(contact => [comparable(contact.email), contact]))
  const own = comparable(settingsOf(c).profile?.email ?? '')
  const outcome: Outcome = { processedList: [], successList: [], existingList: [], failList: [] }

  // Returns the text to show, or undefined if the row can be imported. Faults in the row come
  // first and are joined; the address is checked only if there are none.
  function refuse(row: ReturnType<typeof readRow>): string | undefined {
    const faults = faultsOf(row).map(fault => texts.importModal[fault])
    if (faults.length) return faults.join(', ')
    if (isColleaguesContact(row.email)) return texts.feedback.insert.beingUsedByOther
    return comparable(row.email) === own ? texts.cannotAddSystemEmail : undefined
  }

  for (const [index, line] of lines.entries()) {
    const row = readRow(line, mapping)
    if (index === 0 || isBlank(row)) continue
    const lineIndex = index + 1
    outcome.processedList.push(lineIndex)
    const feedback = refuse(row)
    if (feedback) {
      outcome.failList.push({ lineIndex, feedback })
      continue
    }
    const address = comparable(row.email)
    const there = known.get(address)
    // A contact that is already there keeps its details; the row changes only its lists.
    const contact = there ?? createContact(c, row)
    known.set(address, contact)
    outcome[there ? 'existingList' : 'successList'].push(lineIndex)
    for (const name of namesIn(row.lists)) listNamed(c, name).members.add(contact.id)
    // Removal comes after adding, so a list named in both columns ends up without the contact.
    // Unknown names are ignored here, whereas `listNamed` creates them.
    const left = namesIn(row.removeList).map(comparable)
    for (const { name, members } of lists.values()) if (left.includes(comparable(name))) members.delete(contact.id)
  }
  return outcome
}

jobs.post('/e-communication/contacts/import', c =>
  withForm(c, async ({ texts, files: [file] }) => {
    if (!file || file.size > MOST_BYTES) return c.json({ success: false })
    const columns = parse(texts.get('csvHeaderIndex') ?? '')
    if (!is.table(columns)) throw unreadable('“csvHeaderIndex” must be a record.')
    const indexes = Object.entries(columns).map(([column, index]) => [column, Number(index)])
    const lines = linesOf(await readFile(file.path, 'utf8'))
    // The import runs first, as an argument, so if it throws, no job is recorded.
    startJob(c, importLines(c, lines, Object.fromEntries(indexes) as Mapping))
    return c.json({ success: true })
  }),
)

const FROM_THE_ORGANISATION = 3

jobs.post('/e-communication/contacts/sync', c => {
  const { contacts } = audienceOf(c)
  // Contacts whose id is still stored are left out, so that a sync doesn't overwrite what the user
  // has edited.
  const added = sampleContacts(FROM_THE_ORGANISATION, 90_001).filter(({ id }) => !contacts.has(id))
  for (const contact of added) storeContact(c, contact)
  const ids = added.map(({ id }) => id)
  // Here the lists hold contact ids, while an import from a file fills them with line numbers.
  startJob(c, { processedList: ids, successList: ids, existingList: [], failList: [] })
  return c.json({})
})
