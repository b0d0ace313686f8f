/*
 * Runs ImportCtrl, the contact sources and the column mapping from the outside, with the test
 * server's answers. An import test gives a file to fileUploaded, calls processImport and then
 * reads the controller's state, or the contacts and list counts that the server now has. Jobs take
 * seconds, so the clock is faked; vi.waitFor moves it on while it polls.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { loadSettings, user } from '@/session/UserData'
import { closeAllModals, modals } from '@/ui/dialogs/modals'
import { toasts } from '@/ui/messages/toasts'
import { replaceAnswer, requests, signInAs } from '@server/testing'
import { getContacts, getSegments, importStatus, syncContacts } from '../../ECommunicationData'
import type { ContactJobStatus } from '../../records'
import { useContactSources } from '../useContactSources'
import { mapHeaders } from './csv'
import { ImportCtrl } from './ImportCtrl'

const HEADERS = 'First name,Last name,Email Address,Mailing Lists,Remove'
const csv = (...lines: string[]) => new File([lines.join('\r\n')], 'clients.CSV')
const texts = () => langDoc.eCommunication.contact

beforeEach(async () => {
  // With shouldAdvanceTime the faked clock also runs along with real time, so the setTimeout
  // pauses in the row check end without help.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], shouldAdvanceTime: true })
  await signInAs('member')
  await loadSettings()
  await setInitLang()
  await allTexts()
})
afterEach(() => void vi.useRealTimers())

const open = async () => ImportCtrl((await importStatus())!)
const found = async (term: string) => (await getContacts({ page: 1 }, term))!.result!
const countOf = async (name: string) => (await getSegments())!.result!.find(list => list.name === name)?.memberCount

test('a file is imported, errors name their rows, and the result stays until the user has seen it', async () => {
  const [anouk] = await found('anouk')
  const partners = await countOf('Partners')
  const VM = await open()
  // Rows 2 to 7 follow the headers. Row 3 lacks both names and has a wrong address; row 4 has only
  // commas and row 7 is empty, so four rows count.
  await VM.fileUploaded(
    csv(
      HEADERS,
      '"Ada","Byron",ada@clients.example,Friends|Partners,',
      ',,grace at home,,',
      ',,,,',
      'Alan,Turing,alan@colleagues.example,,',
      `Anouk,Other,${anouk!.email.toUpperCase()},Friends,All clients`,
      '',
    ),
  )
  expect([VM.step.value, VM.chosen.value?.total]).toEqual(['mapping', 4])
  const all = (await countOf('All clients'))!
  await VM.processImport()
  expect(VM.step.value).toBe('processing')

  await vi.waitFor(() => expect(VM.step.value).toBe('result'), 10_000)
  const { importModal, feedback } = texts()
  const { emptyFirstName, emptyLastName, invalidEmail } = importModal
  expect(VM.faults.value).toEqual([`Row 3: ${emptyFirstName}, ${emptyLastName}, ${invalidEmail}`])
  expect(VM.failures.value).toEqual([`Row 5: ${feedback.insert.beingUsedByOther}`])
  expect(await found('ada@')).toMatchObject([{ firstname: 'Ada', lastname: 'Byron' }])
  expect([await countOf('Friends'), await countOf('Partners')]).toEqual([2, partners! + 1])
  expect(await countOf('All clients')).toBe(all - 1)

  const again = await open()
  // A new controller hasn't checked the file, so its `faults` is empty and the server's refusals
  // of rows 3 and 5 both show up as failures.
  expect([again.step.value, again.failures.value.length]).toEqual(['result', 2])
  await again.acknowledge()
  expect((await open()).step.value).toBe('upload')
})

/**
 * The comma inside the quotes must not split the name: it becomes a blank before the semicolons
 * become commas.
 */
const french = 'Salutation;First name;Last name;Email Address\r\nM.;René;"Côté, fils";rene@clients.example;'

/**
 * Typed arrays use the machine's byte order; on a little-endian one the mark becomes FF FE, by
 * which decode recognises UTF-16.
 */
const inUTF16 = (text: string) => Uint16Array.from(`\uFEFF${text}`, letter => letter.charCodeAt(0))

// In the second file é is the single byte E9, which isn't valid UTF-8 before a semicolon, so
// decode falls back to windows-1252.
test.each([
  ['a French spreadsheet', `\uFEFF${french}`],
  ['an old program', Uint8Array.from(french, letter => letter.charCodeAt(0))],
  ['a spreadsheet’s “Unicode” file', inUTF16(french.replaceAll(';', '\t'))],
])('names arrive whole from %s', async (_, content) => {
  const VM = await open()
  await VM.fileUploaded(new File([content], 'clients.csv'))
  expect([VM.chosen.value?.total, ...Object.values(VM.mapping.value)]).toEqual([1, 1, 2, 0, 3, -1, -1])
  await VM.processImport()
  expect(await found('rene@')).toMatchObject([{ title: 'M.', firstname: 'René', lastname: 'Côté fils' }])
})

test('cells in quotes stay whole, with their commas and line breaks as blanks', async () => {
  const VM = await open()
  // The quote in `5" Bob` doesn't open a cell, as it isn't at the start of one; cellsOf drops it
  // later, like the doubled one in `O""Neil`.
  await VM.fileUploaded(
    csv(
      HEADERS,
      '"Anne, Dr.","O""Neil",anne@clients.example,"Smith, Jones & Co|Partners",',
      '5" Bob,"Long\r\nName","bob@clients.example",,',
      ',,"nowhere",,',
    ),
  )
  await VM.processImport()
  expect(await found('anne@')).toMatchObject([{ firstname: 'Anne Dr.', lastname: 'ONeil' }])
  expect(await found('bob@')).toMatchObject([{ firstname: '5 Bob', lastname: 'Long Name' }])
  expect(await countOf('Smith Jones & Co')).toBe(1)
  // The line break in "Long Name" has become a blank by then, so this is row 4 although it starts
  // on the file's fifth line.
  expect(VM.faults.value).toEqual([expect.stringMatching(/^Row 4:/)])
})

// The third file is one byte over the limit. The last has a header with "mail" in it, which is
// enough for mapHeaders, but hasEmailColumn wants "email address" in full, in capitals or not.
test.each([
  [new File(['a'], '.csv'), ['csvType']],
  [new File(['PK\x03\x04\0\0'], 'a spreadsheet.csv'), ['csvType']],
  [new File(['a'.repeat(2 * 1024 * 1024 + 1)], 'a.csv'), ['invalidCsvSize']],
  [csv(HEADERS, ''), ['noCsvData']],
  [csv('First name,Last name,E-mail', 'Ada,Byron,ada@clients.example'), ['missingHeader', 'addressColumn']],
] as const)('a file that can’t be used is refused: %#', async (file, words) => {
  const VM = await open()
  await VM.fileUploaded(file)
  const reason = words.map(key => texts().importModal[key]).join(' ')
  expect([VM.step.value, VM.problem.value]).toEqual(['upload', reason.replace('#num#', '2')])
})

test('a file with the user’s own address isn’t sent, and a refused file can be sent again', async () => {
  const VM = await open()
  await VM.fileUploaded(csv(HEADERS, `Me,Myself,${user.settings.profile!.email}`))
  await VM.processImport()
  expect([VM.step.value, VM.problem.value]).toEqual(['upload', texts().importModal.cannotAddSystemEmailToCSV])
  expect(requests).not.toContain('POST /e-communication/contacts/import')

  replaceAnswer('/e-communication/contacts/import', '{"success":false}')
  // Grace has no last name, which gives the one fault; Ada's row is enough to send the file. After
  // the refusal `chosen` is still set, hence 'mapping'.
  await VM.fileUploaded(csv(HEADERS, 'Ada,Byron,ada@clients.example', 'Grace,,grace@clients.example'))
  await VM.processImport()
  expect([VM.step.value, VM.problem.value, VM.faults.value.length]).toEqual(['mapping', texts().syncModal.jobFailed, 1])
})

test('a synchronisation without new contacts doesn’t block an import', async () => {
  await syncContacts()
  vi.advanceTimersByTime(6000)
  await (await open()).acknowledge()
  await syncContacts()
  vi.advanceTimersByTime(1000)
  expect((await open()).step.value).toBe('processing')
  vi.advanceTimersByTime(6000)
  expect((await open()).step.value).toBe('upload')
  // The test doesn't call acknowledge for the second job: a controller does so itself when a job
  // ends without a result.
  await vi.waitFor(async () => expect((await importStatus())!.notified).toBe(true))
})

test('the result of an unseen synchronisation is shown first, and then a file can be chosen', async () => {
  // The scope stops before the clock moves on, so the job ends after the page that started it is
  // gone.
  const page = effectScope()
  await page.run(() => useContactSources(vi.fn()))!.syncContact()
  page.stop()
  vi.advanceTimersByTime(6000)

  // Loading the dialog for the first time may take longer than the toast is shown.
  await import('./ImportModal.vue')
  const changed = vi.fn()
  await useContactSources(changed).showImportContact()
  await vi.waitFor(() => expect(modals).toHaveLength(1), 10_000)
  const { latest } = modals[0]!.props as { latest: ContactJobStatus }
  expect([toasts.at(-1)?.message, ImportCtrl(latest).step.value]).toEqual([texts().syncModal.jobCompleted, 'upload'])
  expect(changed).toHaveBeenCalledOnce()
  closeAllModals()
})

test('contacts are synchronised with the organisation; the automatic one goes off again when the server refuses it', async () => {
  const changed = vi.fn()
  const { sender, syncContact, syncCRMContacts } = useContactSources(changed)
  await syncContact()
  expect(changed).not.toHaveBeenCalled()
  await vi.waitFor(() => expect(changed).toHaveBeenCalledOnce(), 10_000)
  await vi.waitFor(async () => expect((await importStatus())!.notified).toBe(true))

  await vi.waitFor(() => expect(sender.value).toBeDefined())
  replaceAnswer('/e-communication/profile/upsert', '{"success":false}')
  syncCRMContacts.value = true
  // The switch turns on before the server has answered, and back when the refusal arrives.
  expect(syncCRMContacts.value).toBe(true)
  await vi.waitFor(() => expect(syncCRMContacts.value).toBe(false))
})

// The places are in the order of `columns`. "Mailing Lists" also contains "mail", so in the first
// case it goes to the lists only because "Email Address" came earlier and took that column.
test.each([
  ['FirstName,LastName,Salutation,Email Address,Mailing Lists', [0, 1, 2, 3, 4, -1]],
  ['Mailing Lists,Email Address,Last,First', [3, 2, -1, 0, -1, -1]],
  ['Email Address,Remove from Lists,Mailing Lists', [-1, -1, -1, 0, 1, -1]],
])('the columns of "%s" are recognised by their words', (headers, places) => {
  expect(Object.values(mapHeaders(headers.split(',')))).toEqual(places)
})
