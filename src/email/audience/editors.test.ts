/*
 * Tests the contact editor, the mailing-list editor and the contact list against a test server.
 * Many cases run for both editors through tables of functions that open a filled or an existing
 * form. Several controllers on the same record stand for several tabs, and a stopped effect scope
 * stands for a reload. Lost connections and lost answers are staged by path, so one request can
 * fail while others work. What the server holds is read through separate requests, not from the
 * editor under test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { currentRoute, routeParams } from '@/session/navigation'
import { popups } from '@/session/popups'
import { routerWith } from '@/session/testing'
import { loadSettings, user } from '@/session/UserData'
import { disconnect, loseAnswers, reconnect, replaceAnswer, requests, signInAs } from '@server/testing'
import {
  archiveContact,
  deleteSegment,
  getContacts,
  getSegments,
  getSegmentSelected,
  queuedMessages,
  sentMessages,
  sentMessageStats,
} from '../ECommunicationData'
import { pushReferrerStack } from '../referrer'
import { ContactCtrl } from './ContactCtrl'
import { ContactListCtrl } from './ContactListCtrl'
import { SegmentCtrl } from './SegmentCtrl'

const CONTACTS = 'main.eCommunication.collections.contacts'
const LISTS = 'main.eCommunication.collections.segments'

beforeEach(async () => {
  // Returning to a list may scroll the window, so scrolling is replaced by a function that does
  // nothing.
  vi.spyOn(window, 'scrollTo').mockReturnValue()
  routerWith('start', CONTACTS, LISTS, 'main.eCommunication.contact')
  await signInAs('member')
  await loadSettings()
  await setInitLang()
  await allTexts()
})

/**
 * Looks at the first page of a search, which is enough for the few matches the tests expect.
 */
const found = async (term: string) => (await getContacts({ page: 1 }, term))!.result!
const listCalled = async (name: string) => (await getSegments())!.result!.find(list => list.name === name)
const membersOf = async (name: string) => (await getSegmentSelected((await listCalled(name))!.alias))!.result!
/**
 * Waits for the phase that loading ends in. Tests that cut the connection wait for "failed"
 * instead.
 */
const ready = ({ saved }: { saved: { phase: { value: string } } }, phase = 'ready') =>
  vi.waitFor(() => expect(saved.phase.value).toBe(phase))

test('a contact can be corrected until the server accepts it; then the search is back', async () => {
  const editor = ContactCtrl(null, pushReferrerStack({ term: 'ada' }, CONTACTS).referrer)
  await ready(editor)
  const { insert, invalidInput, invalidEmail } = langDoc.eCommunication.contact.feedback
  const taken = (await found('anouk'))[0]!.email
  const own = user.settings.profile!.email!
  editor.ticks.add([(await listCalled('Partners'))!])
  Object.assign(editor.form.value, { firstname: 'Ada', lastname: 'Byron' })
  // Each address gets one check further than the one before. The first three are stopped in the
  // form, the last two by the server. The first name has to survive every attempt.
  for (const [email, problem] of [
    ['', invalidInput],
    ['ada@home', invalidEmail],
    [own, langDoc.eCommunication.contact.cannotAddSystemEmail],
    [taken, insert.duplicatedEmail],
    ['ada@colleagues.example', insert.beingUsedByOther],
  ]) {
    editor.form.value.email = email!
    await editor.save()
    expect([editor.problem.value, editor.form.value.firstname]).toEqual([{ field: 'email', text: problem }, 'Ada'])
  }
  expect(editor.isUnsaved()).toBe(true)

  editor.form.value.email = 'Ada@clients.example'
  await editor.save()
  // The search term from the referrer comes back together with the new address and the scroll
  // position.
  expect([currentRoute(), routeParams(), editor.isUnsaved()]).toEqual([
    CONTACTS,
    { term: 'ada', scrollTop: 0, added: 'Ada@clients.example' },
    false,
  ])
  expect(await found('ada@')).toMatchObject([{ email: 'Ada@clients.example', lastname: 'Byron', status: 1 }])
  expect((await membersOf('Partners')).map(({ firstname }) => firstname)).toContain('Ada')
})

test('the ticked lists stay for the next new contact, and count the last one', async () => {
  const editor = ContactCtrl()
  await ready(editor)
  const partners = (await listCalled('Partners'))!
  editor.ticks.add([partners])
  const count = () => editor.lists.entries.value.find(({ id }) => id === partners.id)?.memberCount
  // The member count was taken before any save, so one more is expected after the first contact
  // and two more after the second.
  for (const [index, email] of ['one@clients.example', 'two@clients.example'].entries()) {
    Object.assign(editor.form.value, { firstname: 'New', lastname: 'Client', email })
    await editor.save(true)
    expect(editor.form.value).toMatchObject({ firstname: '', lastname: '', email: '' })
    // The lists are reloaded without save waiting for them, hence the polling.
    await vi.waitFor(() => expect(count()).toBe(partners.memberCount + index + 1))
  }
  expect((await membersOf('Partners')).filter(({ firstname }) => firstname === 'New')).toHaveLength(2)
})

interface NewForm {
  editor: ReturnType<typeof ContactCtrl> | ReturnType<typeof SegmentCtrl>
  rename(): void
  /** The names of what the server has. */
  saved(): Promise<string[]>
}

/**
 * The keys serve as test names and, in one test, as part of the request path. Each function makes
 * its editor before its first await, because an effect scope covers just the synchronous part of
 * what it runs.
 */
const newForms: Record<string, () => Promise<NewForm>> = {
  async contact() {
    const editor = ContactCtrl()
    await ready(editor)
    editor.ticks.add([(await listCalled('Partners'))!])
    Object.assign(editor.form.value, { firstname: 'Ada', lastname: 'Byron', email: 'ada@clients.example' })
    const rename = () => void (editor.form.value.lastname = 'Lovelace')
    return { editor, rename, saved: async () => (await found('ada@')).map(({ lastname }) => lastname) }
  },
  async list() {
    // The route has no list.
    const editor = SegmentCtrl(null)
    await ready(editor)
    // A list needs a name and a member other than the user, or saving stops before any request.
    editor.members.add(await found('anouk'))
    editor.form.value.name = 'Byron'
    const rename = () => void (editor.form.value.name = 'Lovelace')
    const names = async () => (await getSegments())!.result!.map(({ name }) => name)
    // Other lists exist on the server, so the names are narrowed to the two that this form can
    // have.
    return { editor, rename, saved: async () => (await names()).filter(name => /Byron|Lovelace/.test(name)) }
  },
}

test.each(Object.entries(newForms))('a new %s is added once, even if the connection breaks', async (_, open) => {
  const { editor, rename, saved } = await open()
  // The server adds the record, but its answer is lost. With the searches cut off as well, the
  // editor can't find out, so the form stays unsaved although "Byron" exists.
  loseAnswers(path => path.endsWith('/create'))
  disconnect(path => /contacts\/search|lists$/.test(path))
  await editor.save()
  // Has to come before saved(), which uses the same searches.
  reconnect()
  expect([editor.isUnsaved(), await saved()]).toEqual([true, ['Byron']])

  // The second save must change the record from the first one. If it added another, both names
  // would be found.
  rename()
  await editor.save()
  expect([editor.isUnsaved(), await saved()]).toEqual([false, ['Lovelace']])
})

test.each(Object.entries(newForms))(
  'a new %s that was saved just before a reload isn’t offered again',
  async (_, open) => {
    const page = effectScope()
    const { editor, saved } = await page.run(open)!
    loseAnswers(path => path.endsWith('/create'))
    disconnect(path => /contacts\/search|lists$/.test(path))
    await editor.save()
    reconnect()
    page.stop()
    // Only the list editor has members, which tells the two controllers apart.
    const Editor = 'members' in editor ? SegmentCtrl : ContactCtrl
    // The connection is back, so the new editor can find the record that was saved and leaves for
    // its list. Without that, the user would be offered the same entries again and could add them
    // twice.
    Editor()
    await vi.waitFor(() => expect([CONTACTS, LISTS]).toContain(currentRoute()))
    // The next editor starts clean, which shows that the kept entries were dropped.
    const next = Editor()
    await ready(next)
    expect([next.isUnsaved(), await saved()]).toEqual([false, ['Byron']])
  },
)

test.each(Object.entries(newForms))('a new %s counts as saved when only its answer got lost', async (kind, open) => {
  const { editor, saved } = await open()
  // Only the answer to the creation is spoilt here. The searches work, so the editor can find the
  // new record by itself and finish as after an ordinary save.
  replaceAnswer(`/e-communication/${kind}/create`, '')
  await editor.save()
  expect([editor.isUnsaved(), await saved()]).toEqual([false, ['Byron']])
})

test.each(Object.entries(newForms))('a half-made %s outlives a reload, until it is saved', async (_, open) => {
  const page = effectScope()
  const { editor } = await page.run(open)!
  // Stops the scope without saving, as a reload would. The next editor has to bring the entries
  // back and still call them unsaved.
  page.stop()
  const Editor = 'members' in editor ? SegmentCtrl : ContactCtrl
  const again = Editor()
  await ready(again)
  expect([again.isUnsaved(), again.form.value]).toEqual([true, editor.form.value])
  await again.save()
  expect(again.isUnsaved()).toBe(false)
  // Once saved, the kept entries must be gone, or the next new form would start with them.
  const next = Editor()
  await ready(next)
  expect(next.isUnsaved()).toBe(false)
})

test('a contact who has opted out stays inactive, and the form says why', async () => {
  // Looks for somebody who has opted out among the recipients of sent e-mails, because the
  // statistics tell who has unsubscribed.
  const stats = await Promise.all((await sentMessages({ page: 1 }))!.result!.map(({ id }) => sentMessageStats(id)))
  const [contact] = stats.flatMap(sent => sent?.result ?? []).filter(({ unsubscribed }) => unsubscribed)
  const editor = ContactCtrl(contact)
  await ready(editor)
  Object.assign(editor.form.value, { title: 'Dr.', active: true })
  await editor.save()
  const { optedOut } = langDoc.eCommunication.contact.feedback
  expect(editor.problem.value).toEqual({ field: 'active', text: optedOut })
  // The title was stored although the contact stayed inactive. The form now shows what the server
  // has, so nothing is unsaved.
  expect([editor.form.value, editor.isUnsaved()]).toEqual([
    expect.objectContaining({ title: 'Dr.', active: false }),
    false,
  ])
})

test('a contact or a list that hasn’t loaded whole can’t be saved', async () => {
  const [contact] = await found('anouk')
  const list = (await listCalled('Quarterly review'))!
  // The contact and the list themselves still load; their lists and members don't. Half a record
  // has to count as failed.
  disconnect(path => /segments|selected/.test(path))
  const editors = [ContactCtrl(contact), SegmentCtrl(list)] as const
  await Promise.all(editors.map(editor => ready(editor, 'failed')))
  await Promise.all(editors.map(editor => editor.save()))
  // Saving must not even send a request, since that could wipe out the memberships that are
  // missing from the form.
  expect(requests.filter(request => request.endsWith('/edit'))).toEqual([])

  reconnect()
  await Promise.all(editors.map(editor => editor.saved.again()))
  await editors[0].save()
  await editors[1].save()
  // After a complete load, saving without changes leaves the list as it was.
  expect(await listCalled('Quarterly review')).toEqual(list)
})

test('a saved list or contact keeps what another tab or an import has changed meanwhile', async () => {
  const list = (await listCalled('Partners'))!
  // Ids are sorted the same way on both sides of a comparison, so their order on the server plays
  // no part.
  const idsNow = async () => (await membersOf('Partners')).map(({ id }) => id).sort()
  const [gone, ...others] = await membersOf('Partners')
  const before = new Set(await idsNow())
  // Takes people who aren't in the list yet, so that adding them makes a difference.
  const [first, second, third] = (await found('clients.example')).filter(({ id }) => !before.has(id))
  const open = async () => {
    const editor = SegmentCtrl(list)
    await ready(editor)
    return editor
  }
  // Both tabs load before either saves, so the first one knows nothing of the other's changes.
  const [tab, otherTab] = [await open(), await open()]
  otherTab.members.add([first!])
  otherTab.members.remove([gone!])
  await otherTab.save()
  tab.members.add([second!])
  await tab.save()
  // The first tab still showed the removed member and lacked the one added elsewhere. Its save may
  // apply just its own change: one more member.
  const kept = [...others, first!, second!].map(({ id }) => id)
  expect(await idsNow()).toEqual(kept.sort())

  const contact = ContactCtrl(third)
  await ready(contact)
  // The contact's form was loaded before this tab puts the contact into "Partners". Saving the
  // form with another list ticked must not undo that.
  const nextTab = await open()
  nextTab.members.add([third!])
  await nextTab.save()
  contact.ticks.add([(await listCalled('Retired'))!])
  await contact.save()
  expect(await idsNow()).toEqual([...kept, third!.id].sort())
})

test('a saved list or contact keeps the fields that another tab has changed', async () => {
  const list = (await listCalled('Partners'))!
  const [contact] = await found('anouk')
  const openBoth = async () => {
    const editors = { list: SegmentCtrl(list), contact: ContactCtrl(contact) }
    await Promise.all(Object.values(editors).map(editor => ready(editor)))
    return editors
  }
  // All four editors start from the same state. Each tab then changes a different field, so both
  // changes can be kept.
  const [tab, otherTab] = [await openBoth(), await openBoth()]
  otherTab.list.form.value.description = 'For the spring'
  otherTab.contact.form.value.title = 'Director'
  // The other tab saves first, which makes the values in the remaining editors out of date.
  for (const editor of Object.values(otherTab)) await editor.save()
  tab.list.form.value.name = 'Friends'
  tab.contact.form.value.lastname = 'Spring'
  for (const editor of Object.values(tab)) await editor.save()
  expect(await listCalled('Friends')).toMatchObject({ description: 'For the spring' })
  expect((await found('anouk'))[0]).toMatchObject({ title: 'Director', lastname: 'Spring' })
})

const knownForms = {
  async contact() {
    const [contact] = await found('anouk')
    const editor = ContactCtrl(contact)
    await ready(editor)
    return { editor, texts: langDoc.eCommunication.contact.elsewhere, remove: editor.deleteContact }
  },
  async list() {
    const editor = SegmentCtrl(await listCalled('Partners'))
    await ready(editor)
    return { editor, texts: langDoc.eCommunication.segment.elsewhere, remove: editor.deleteList }
  },
}

/** Presses "Delete", says yes, and answers what the user is told after that. */
async function remove(form: { remove(): Promise<unknown> }) {
  const removed = form.remove()
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  popups[0]!.close(true)
  await removed
  return popups.splice(0).map(({ body }) => body)
}

test.each(Object.entries(knownForms))(
  'a %s that was changed or deleted elsewhere isn’t deleted unseen',
  async (_, open) => {
    // Three tabs hold the same record: one changes it, one tries to delete the outdated state, and
    // one saves after the deletion.
    const [tab, oldTab, nextTab] = [await open(), await open(), await open()]
    const { form } = tab.editor
    Object.assign(form.value, 'title' in form.value ? { title: 'Dr.' } : { name: 'Friends' })
    await tab.editor.save()
    // The first attempt deletes nothing. It reports the change and shows the new values, so a
    // second attempt goes through without a message.
    expect(await remove(oldTab)).toEqual([oldTab.texts.changed])
    expect(oldTab.editor.form.value).toEqual(form.value)
    expect(await remove(oldTab)).toEqual([])

    await nextTab.editor.save()
    // The entries aren't lost when their record is gone: the form turns into one for a new record,
    // and the user is told.
    expect([popups.map(({ body }) => body), nextTab.editor.isAddNew.value]).toEqual([[nextTab.texts.gone], true])
  },
)

test.each([
  ['contact', CONTACTS],
  ['segment', LISTS],
] as const)('a %s that was deleted elsewhere isn’t opened as a new one', async (kind, list) => {
  const [[contact], segment] = [await found('anouk'), await listCalled('Partners')]
  // Both records are deleted in either case, but just the editor of the tested kind is opened.
  await archiveContact(contact!)
  await deleteSegment(segment!.id)
  void (kind === 'contact' ? ContactCtrl(contact) : SegmentCtrl(segment))
  await vi.waitFor(() => expect(currentRoute()).toBe(list))
  expect(popups.map(({ body }) => body)).toEqual([langDoc.eCommunication[kind].elsewhere.gone])
})

test('a list keeps its name and members when the name is taken, and never holds the user’s own address', async () => {
  const editor = SegmentCtrl()
  await ready(editor)
  // The name is taken from the start, but the missing members are noticed first, before any
  // request.
  editor.form.value.name = 'Partners'
  await editor.save()
  expect(editor.problem.value?.at).toBe('members')

  const self = await found(user.settings.profile!.email!)
  editor.members.add(self)
  await editor.save()
  expect(editor.problem.value?.at).toBe('members')

  // With others in the list, the user's own contact is dropped silently and the save reaches the
  // server, which refuses the name. The route is still undefined because the editor hasn't been
  // left.
  editor.members.add([...self, ...(await found('anouk'))])
  await editor.save()
  expect([editor.problem.value?.at, editor.form.value.name, currentRoute()]).toEqual(['name', 'Partners', undefined])

  editor.form.value.name = 'Friends'
  await editor.save()
  expect(currentRoute()).toBe(LISTS)
  // Two contacts are called Anouk, and the user isn't among the stored members.
  expect((await membersOf('Friends')).map(({ firstname }) => firstname)).toEqual(['Anouk', 'Anouk'])
})

test('the question before a list is deleted names the e-mails that its members lose', async () => {
  const titles = async () => (await queuedMessages({ page: 1 }))!.messages!.map(({ title }) => title)
  const editor = SegmentCtrl((await listCalled('Business owners'))!)
  await ready(editor)
  const deleted = editor.deleteList()
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  popups[0]!.close(true)
  // The general question comes first and has no line break. The second one names an e-mail on each
  // further line, which is how the test tells them apart.
  await vi.waitFor(() => expect(String(popups[0]?.body)).toContain('\n'))
  const [, ...emails] = String(popups[0]!.body).split('\n')
  // The first line is the question itself and is skipped. The two titles left must belong to
  // e-mails that are really queued.
  expect([emails.length, await titles()]).toEqual([2, expect.arrayContaining(emails)])

  popups[0]!.close(true)
  await deleted
  expect(await listCalled('Business owners')).toBeUndefined()
  // A series without recipients isn't scheduled any more.
  const left = await titles()
  // Of the two e-mails named, one loses its last recipients and leaves the queue, while the other
  // stays.
  expect(emails.filter(title => !left.includes(title))).toHaveLength(1)
})

test('ticked contacts that the search hides aren’t deleted', async () => {
  const { contacts, selection } = ContactListCtrl('anouk')
  await vi.waitFor(() => expect(contacts.entries.value).toHaveLength(2))
  selection.toggleSelectionMode()
  // Ticks both contacts before the search is narrowed, so one of the ticks ends up hidden.
  selection.ticks.add(contacts.entries.value)
  contacts.term.value = 'anouk f'
  await vi.waitFor(() => expect(selection.selected.value).toHaveLength(1))

  const deleted = selection.confirmContactDelete()
  // The question opens before the controller's first await, so it can be answered without waiting.
  popups[0]!.close(true)
  await deleted
  expect(await found('anouk')).toHaveLength(1)
  expect(selection.selecting.value).toBe(false)
})

test('a new contact is drawn and marked, even if it is on the last page and the search hides it', async () => {
  // Sorted backwards, the first contact is the one that the list shows last.
  const last = (await getContacts({ page: 1, sort: 'firstname', dir: 'desc' }))!.result![0]!
  const { contacts, markedId } = ContactListCtrl('anouk', last.email)
  await vi.waitFor(() => expect(markedId.value).toBe(last.id))
  // The search for "anouk" would hide the contact, so it has to be cleared, and rows must be drawn
  // down to the very end.
  expect([contacts.term.value, contacts.shown.value.at(-1)?.id]).toEqual(['', last.id])
})
