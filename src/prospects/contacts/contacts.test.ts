/*
 * Runs the contact controllers and services against the sample server, from the list and the
 * plug-in's jump to interests, articles, e-mail and history. The helpers sign in, open a list or a
 * contact, and read what the shared `popups` and the router hold. Because `root`, `popups` and the
 * connection are shared state, flags are reset before each test, and alerts are closed or taken
 * out before they are counted again.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { routeParams } from '@/session/navigation'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { routerWith } from '@/session/testing'
import { loadSettings, user } from '@/session/UserData'
import { addContactShare, removeContactShare } from '@/shares/ShareArticleService'
import { shareWithContact } from '@/sharetools/device/deviceShare'
import { modals } from '@/ui/dialogs/modals'
import { chosenText } from '@/ui/menus/MenuItem'
import type { SampleName } from '@server/sample/person'
import { disconnect, loseAnswers, reconnect, signInAs } from '@server/testing'
import { ContactCtrl, openedContact } from './ContactCtrl'
import { EngageCtrl } from './EngageCtrl'
import { findContact, getContactHistory, getContacts } from './EngageService'
import type { ContactTerm, EngageContact } from './records'

let router: ReturnType<typeof routerWith>

// Importing the component up front, with a minute's limit, keeps a slow first import out of the
// tests' own time limits.
beforeAll(() => import('@/sharetools/device/ContactLink.vue'), 60_000)
beforeEach(async () => {
  await setInitLang()
  await allTexts()
  router = routerWith('main.engage', 'main.contact', 'main.contactShare', 'main.compose')
  // `root` outlives a test, so flags left by the plug-in test would otherwise make the next list
  // jump ahead.
  Object.assign(root, { isPlugin: false, isPluginCompose: false, urlIntent: null })
})

async function signIn(name: SampleName = 'member') {
  await signInAs(name)
  await loadSettings()
}

async function openList() {
  const list = EngageCtrl()
  await list.list.load()
  // `sources` is a function, so it shows the list at the moment of the call and not as it was when
  // opened.
  return { ...list, sources: () => list.list.entries.value.map(({ source }) => source) }
}

/**
 * Empties `popups` as it reads, so each call gives the alerts since the last one. It doesn't close
 * them.
 */
const said = () => popups.splice(0).map(({ body }) => body)
const opened = () => [router.currentRoute.value.name, (routeParams().contact as EngageContact | undefined)?.source]

test('a new contact is added and opened; a listed or unknown one changes nothing', async () => {
  await signIn()
  const { addContact, contactLink, sources } = await openList()
  const before = sources()
  // The first entry equals a listed source and is refused on the page. The x.com address differs
  // from that source as text, so its refusal comes from the server, with the same words.
  for (const [typed, answer] of [
    ['@ingridfalk', langDoc.engage.inList],
    ['https://x.com/IngridFalk?s=20', langDoc.engage.inList],
    ['http://ca.linkedin.com/in/helena-marsh/', langDoc.engage.inList],
    ['nobody', langDoc.engageMessage.handleNotFound],
  ] as const) {
    contactLink.value = typed
    // Not awaited yet: the alert has to be closed first, since a refusal on the page returns the
    // promise of its alert.
    const added = addContact()
    await vi.waitFor(() => expect(popups).toHaveLength(1))
    const [alert] = popups
    alert!.close()
    await added
    // A refused text stays in the field, so the user can correct it.
    expect([alert!.body, contactLink.value, sources()]).toEqual([answer, typed, before])
  }
  // A blank entry ends before any request or alert.
  contactLink.value = ' '
  await addContact()
  expect(popups).toHaveLength(0)
  contactLink.value = '@paulweiss'
  await addContact()
  expect(sources()).toEqual([...before, '@paulweiss'])
  expect(opened()).toEqual(['main.contact', '@paulweiss'])
  // Asks the server again, which shows that the contact was stored and not just put in the page's
  // list.
  expect((await getContacts())!.at(-1)!.source).toBe('@paulweiss')
})

test('a contact who was added in another tab is in the list when the server says so', async () => {
  await signIn()
  const { addContact, contactLink, sources } = await openList()
  // Calling the service directly stands for the other tab: the server gets the contact while the
  // open list doesn't know it.
  await findContact('@paulweiss')
  contactLink.value = '@PaulWeiss'
  void addContact()
  // The refusal makes the controller load the list again without waiting for it, hence the
  // polling.
  await vi.waitFor(() => expect(sources()).toContain('@paulweiss'))
  expect(said()).toEqual([langDoc.engage.inList])
})

test.each([
  ['https://www.linkedin.com/in/joanna-k', 'LI'],
  ['https://www.linkedin.com/sales/lead/joanna-k', 'LISN'],
  ['https://twitter.com/joanna_k', 'TW'],
  ['https://harborline.example/people/joanna', 'WEB'],
])('%s is recognised as %s', async (link, from) => {
  await signIn()
  const { addContact, contactLink, list } = await openList()
  contactLink.value = link
  await addContact()
  expect(list.entries.value.at(-1)).toMatchObject({ source: link, from })
})

test('contacts are deleted after a question, also two at once; one that can’t be deleted stays', async () => {
  await signIn()
  const { deleteContact, list, sources } = await openList()
  const [first, second, third, ...others] = list.entries.value
  // Loops over a copy, because closing a popup takes it out of `popups`.
  const answerAll = (sure: boolean) => [...popups].forEach(popup => popup.close(sure))
  // The question is open as soon as the call returns, since `remove` runs up to its first `await`
  // at once. So it can be answered on the next line.
  const unsure = deleteContact(first!)
  answerAll(false)
  await unsure
  expect(sources()).toHaveLength(others.length + 3)

  // Both questions are open together, and each deletion has to remove its own contact without
  // bringing back the other.
  const both = Promise.all([deleteContact(first!), deleteContact(second!)])
  answerAll(true)
  await both
  // Without a connection the deletion can't be confirmed, so the third contact has to stay in the
  // list.
  disconnect()
  const lost = deleteContact(third!)
  answerAll(true)
  await lost
  reconnect()
  expect(sources()).toEqual([third, ...others].map(contact => contact!.source))
  expect(await getContacts()).toHaveLength(sources().length)
})

test('after a lost answer, contacts are listed as the server has them', async () => {
  await signIn()
  const { addContact, contactLink, deleteContact, list, sources } = await openList()
  const before = sources()
  // The list can still be read, which is what `findLost` relies on: an addition succeeded if its
  // source is now listed, a deletion if its id no longer is.
  loseAnswers(path => path !== '/getContacts')
  contactLink.value = '@paulweiss'
  await addContact()
  expect([sources(), contactLink.value, opened()]).toEqual([
    [...before, '@paulweiss'],
    '',
    ['main.contact', '@paulweiss'],
  ])

  const deletion = deleteContact(list.entries.value[0]!)
  popups[0]!.close(true)
  await deletion
  expect(sources()).toEqual([...before.slice(1), '@paulweiss'])
})

test('a delegate sees no contacts of the account owner', async () => {
  await signIn('delegate')
  user.oid = 'u-owner'
  const { list } = await openList()
  // The phase has to be "failed", so that the user isn't told that the list is simply empty.
  expect([list.phase.value, list.entries.value]).toEqual(['failed', []])
})

test('the plug-in opens the last contact that it sent, and only once', async () => {
  await signIn()
  root.isPlugin = true
  await openList()
  expect(opened()).toEqual(['main.contact', '@ingridfalk'])
  // The jump passes the contact on with `loadFromAppAdd`, as for one just added by hand, so the
  // page starts with the interests.
  expect(openedContact(routeParams().contact as EngageContact)).toMatchObject({ startsWithTerms: true })
  await router.push('/main.engage')
  // The first visit cleared the flag, so this one stays on the list.
  await openList()
  expect(opened()[0]).toBe('main.engage')
  // The plug-in sent no page to be shared.
  Object.assign(root, { isPlugin: true, isPluginCompose: true })
  // With both flags set, the list of shared pages is asked for. It is empty here, so there is no
  // last entry to follow and `urlIntent` stays null.
  await openList()
  expect([opened()[0], root.urlIntent]).toEqual(['main.engage', null])
})

/**
 * The last number is the flag, here the same 1 that a typed term gets.
 */
const term = (text: string, weight = 1): ContactTerm => [text, weight, 1]

async function openContact(terms: EngageContact['terms']) {
  await signIn()
  const page = ContactCtrl({ contactguid: 'c-9', terms })
  const titles = () => page.list.entries.value.map(({ Title }) => Title)
  // Returns after the first articles have loaded, so a test can read `titles()` straight away.
  await vi.waitFor(() => expect(page.list.loading.value).toBe(false))
  return { ...page, titles }
}

test('interests are shown in percent, and removing a long one keeps another with the same start', async () => {
  const long = 'what families ask before they sell'
  const professional = [term(`${long} a farm`, 0.333), term(`${long} a house`, 0.333), term('travel', 0.334)]
  const { interests } = await openContact({ fr: { professional, personal: [] }, de: { professional, personal: [] } })
  expect([interests.language.value, interests.languages]).toEqual(['fr', ['fr', 'de']])
  // The labels are cut after 30 characters, which makes the first two identical. The weights add
  // up to 1, so 0.333 and 0.334 both show as 33.
  expect(interests.chartOf('professional')).toEqual({
    labels: ['what families ask before they ...', 'what families ask before they ...', 'travel'],
    values: [33, 33, 33],
  })
  // Removal goes by index, because the cut labels couldn't tell the two long terms apart.
  interests.removeTerm('professional', 1)
  expect(interests.shown.value.professional.map(([text]) => text)).toEqual([`${long} a farm`, 'travel'])
  // The page works on a copy, so the terms it was given still have all three.
  expect(professional).toHaveLength(3)
})

test('a typed interest counts most, and can be refused for several reasons', async () => {
  // Nine terms leave room for exactly one more below the limit of ten.
  const many = Array.from({ length: 9 }, (_, n) => term(`topic ${n}`))
  const { interests } = await openContact({ en: { professional: many, personal: [] } })
  const { alreadyInListInterest, invalidTerm, max10Terms, typeInterest } = langDoc.controller
  const add = async (text: string) => {
    void interests.addTerm('professional', text)
    return said()[0]
  }
  expect(await add(' ')).toBe(typeInterest)
  expect(await add('tax (old)')).toBe(invalidTerm)
  // Case doesn't matter when looking for duplicates: "topic 3" is already there.
  expect(await add('Topic 3')).toBe(alreadyInListInterest)
  expect(await add('pensions')).toBeUndefined()
  // A typed term goes to the top with weight 2, above the 1 of the others.
  expect(interests.shown.value.professional[0]).toEqual(['pensions', 2, 1])
  // With ten terms the full list is reported first, even for an empty text, which got
  // `typeInterest` before.
  expect(await add('')).toBe(max10Terms)
  // Each kind has its own list, so neither the ten professional terms nor the same word there
  // stand in the way.
  void interests.addTerm('personal', 'pensions')
  expect(said()).toEqual([])
})

test('“Done” adds the interest in the field, or leaves it there when it is refused', async () => {
  const { interests } = await openContact({ en: { professional: [term('pensions')], personal: [] } })
  const finishWith = async (typed: string) => {
    interests.refine('personal')
    // Has to follow `refine`, which clears the field.
    interests.newTerm.value = typed
    await interests.finishRefining()
    return [interests.refined.value, interests.newTerm.value, said()]
  }
  expect(await finishWith('sailing ')).toEqual([undefined, '', []])
  // After a refusal the list stays open for refining and keeps the typed text, with one alert.
  expect(await finishWith('tax (old)')).toEqual(['personal', 'tax (old)', [langDoc.controller.invalidTerm]])
  expect(interests.shown.value.personal.map(([text]) => text)).toEqual(['sailing'])
})

test('articles follow the interests, their kind, the language and the period', async () => {
  const about = (text: string) => ({ professional: [term(text)], personal: [term('voyage')] })
  const newTerms = { en: { professional: { succession: 0.4 } } }
  const { interests, languages, list, periods, titles, types } = await openContact({
    en: about('pensions'),
    fr: about('retraite'),
    newTerms,
  })
  const week = titles()
  expect(week.length).toBeGreaterThan(0)

  const choose = async (choices: { act(): void; text: string }[], text: string) => {
    choices.find(choice => choice.text === text)!.act()
    await vi.waitFor(() => expect(list.loading.value).toBe(false))
    return titles()
  }
  expect((await choose(periods(), langDoc.controller.year)).length).toBeGreaterThan(week.length)
  expect(interests.getNewTerms('professional')).toEqual(['succession'])
  const before = titles().length
  // Accepting moves the offered terms into the list and deletes the offer, so more articles match
  // and nothing is left to accept.
  await interests.addNewTerms('professional')
  expect(titles().length).toBeGreaterThan(before)
  expect(interests.getNewTerms('professional')).toEqual([])

  await choose(languages(), 'Français')
  // Comparing sets also fails for an empty list, so there must be French articles and no others.
  expect(new Set(list.entries.value.map(({ lang }) => lang))).toEqual(new Set(['fr']))
  const professional = titles()
  // Refining the personal interests also switches the articles to that kind, without a choice in
  // the menu.
  interests.refine('personal')
  await interests.finishRefining()
  expect(chosenText(types())).toBe(langDoc.searchCtrl.pers)
  expect(titles()).not.toEqual(professional)
})

test('for a contact without known interests, the user has to enter one', async () => {
  const { closeTerms, interests, showsTerms } = await openContact({})
  // Without terms the page starts with two empty English lists, and the alert comes at once.
  expect(said()).toEqual([langDoc.controller.addTerm])
  showsTerms.value = true
  void closeTerms()
  // The interests can't be closed while there are none: they stay shown and the user is asked
  // again.
  expect([showsTerms.value, said()]).toEqual([true, [langDoc.controller.addTerm]])
  void interests.addTerm('professional', 'pensions')
  await interests.finishRefining()
  void closeTerms()
  expect(showsTerms.value).toBe(false)
})

test('an e-mail to a contact has their address, the user’s text and the link', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  const { list } = await openContact({ en: { professional: [term('pensions')], personal: [] } })
  const omar = (await getContacts())!.find(({ from }) => from === 'GM')
  // Awaited further down, because it ends after the dialog is closed.
  const sent = shareWithContact(list.entries.value[0]!, 0, openedContact(omar)!)
  await vi.waitFor(() => expect(modals).toHaveLength(1))
  const { email, link } = modals[0]!.props as { email(words: string): Promise<void>; link: string }
  await email('Omar, see page 2 & 3')
  modals[0]!.close(true)
  expect(await sent).toBe(true)
  const mail = new URL(String(open.mock.lastCall![0]))
  expect(decodeURIComponent(mail.pathname)).toBe(omar!.source)
  // The "&" has to be encoded in the mail link; as it stands, it would end the body after "page 2
  // ".
  expect(mail.searchParams.get('body')).toBe(`Omar, see page 2 & 3\n\n${link}`)
  open.mockRestore()
})

test('a sent article is in the contact’s history with its reads, until the user takes it back', async () => {
  await signIn()
  // One number for each sent article: how often the contact opened its link.
  const reads = async (id: string) => (await getContactHistory(id))!.map(({ hitCountArr }) => hitCountArr!.length)
  expect(await reads('c-1')).toEqual([0, 3, 1])
  const { list } = await openContact({ en: { professional: [term('pensions')], personal: [] } })
  const share = await addContactShare(list.entries.value[0]!, 'contactShare', { contactguid: 'c-9' })
  // Opens the short link as the contact would. The redirect isn't followed, so the request stops
  // at the server that counts it.
  await fetch(`/s/${share!.sURL}`, { redirect: 'manual' })
  expect(await reads('c-9')).toEqual([1])
  await removeContactShare(share!.sURL!)
  // Taking the article back removes its whole entry, not just the count.
  expect(await reads('c-9')).toEqual([])
})
