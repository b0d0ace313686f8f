/*
 * Answers the calls about a user's contacts: listing, adding and deleting them, what was shared
 * with one, and which articles suit one. The middleware stands before the routes and refuses by
 * the names in its pattern, so a new private call must be added there too. A new contact passes
 * `whyNotFound`, gets made-up interests from `analyse` and joins the account's list. The article
 * search takes interests from the request, not from that list. The plug-in's routes change the
 * same two lists, `contactsOf` and `pluginPages`.
 */
import { URL } from 'node:url'
import type { Article } from '@/articles/types/Article'
import type {
  ContactHistoryEntry,
  ContactSearch,
  ContactTerm,
  ContactTerms,
  EngageContact,
  InterestKind,
} from '@/prospects/contacts/records'
import { refuse } from '../../guard'
import * as is from '../../is'
import { between, oneOf, randomOf } from '../../pictures/random'
import { bodyOf } from '../../request'
import { sampleContacts } from '../../sample/contacts'
import { DAY } from '../../sample/dates'
import { textsFor } from '../../texts'
import { area, isOwnAccount, perAccount, settingsOf, type Call } from '../../world'
import { personalise } from '../content/articles'
import { libraryFor } from '../content/library'
import { isBlockedSite } from '../content/links'
import { topics } from '../people/interests'
import { readsOf, sharesOf } from '../shares/store'

/** Contacts that the user finds articles for. */
export const contacts = area()

/**
 * Callers push to and splice this array directly, so an account must get the same array on each
 * call; with a copy, their changes would be lost.
 */
export const contactsOf = perAccount(({ name }) => sampleContacts(name))

/** Pages from the plug-in that the user wants to share. */
export const pluginPages = perAccount(() => [] as string[])

/** Contacts are private: a delegate can't see an owner's. */
contacts.use(
  '/:call{getContacts|findContact|deleteContact|getContactHistory|getArticlesForContact}',
  async (c, next) => {
    if (!settingsOf(c).engage || !isOwnAccount(c)) return refuse(c, textsFor(c).consoleAuthMessage.noPermission)
    await next()
  },
)

// Pages from the plug-in are dressed up as contacts without interests. Their ids are positions in
// the list: `p-0`, `p-1`.
contacts.get('/getContacts', c =>
  c.json(
    c.req.query('shareURL') === 't'
      ? pluginPages(c).map((source, n): EngageContact => ({ _id: `p-${n}`, from: 'WEB', source, terms: {} }))
      : contactsOf(c),
  ),
)

/** Makes up the interests of a profile, always the same for an address. */
export function analyse(c: Call, source: string): ContactTerms {
  // The address seeds the generator, and the draws are used up in order: English, then the one
  // that decides on French, then French. An extra draw changes everything after it.
  const random = randomOf(source)
  // `many` is an upper limit, because the Set drops topics drawn twice. A draw of 25 becomes the
  // weight 0.25.
  const some = (lang: string, many: number) =>
    [...new Set(Array.from({ length: many }, () => oneOf(random, topics(c, lang))))].map(
      (text): [string, number, number] => [text, between(random, 5, 50) / 100, 1],
    )
  return {
    en: { professional: some('en', 7), personal: some('en', 3) },
    ...(random() > 0.5 && { fr: { professional: some('fr', 5), personal: some('fr', 2) } }),
  }
}

/** The network of a contact and their name there, however the address is written. */
function identify(source: string): { from: EngageContact['from']; who: string } {
  const address = source.toLowerCase().replace(/^https?:\/\/(www\.)?/, '')
  const [, site, path = address] =
    /^(?:[\w-]+\.)?(x|twitter|linkedin)\.com\/([^?#]+?)\/*(?:[?#].*)?$/.exec(address) ?? []
  if (site === 'linkedin') return { from: path.startsWith('sales/') ? 'LISN' : 'LI', who: `linkedin.com/${path}` }
  const [, nameOnX] = /^@?(\w{1,15})$/.exec(path) ?? []
  if (nameOnX) return { from: 'TW', who: `@${nameOnX}` }
  return { from: /^[^/]+@[^/]+$/.test(address) ? 'GM' : 'WEB', who: address.replace(/\/+$/, '') }
}

export const isSamePerson = (one: string, other: string) => identify(one).who === identify(other).who

/** Why a contact can't be added. Names that begin with "nobody" don't exist. */
function whyNotFound(c: Call, source: string): string | undefined {
  const { engage, engageMessage } = textsFor(c)
  const { from, who } = identify(source)
  if (contactsOf(c).some(contact => isSamePerson(contact.source, source))) return engage.inList
  if (from === 'TW') return who.startsWith('@nobody') ? engageMessage.handleNotFound : undefined
  if (from === 'GM') return engageMessage.errorParsingEmail
  if (from !== 'WEB') return undefined
  // A web page needs its scheme: `example.com/a` is refused as unreadable, and `Jane Doe`, without
  // a slash, as an unknown name.
  const isPage = /^https?:\/\//.test(source) && URL.canParse(source) && !isBlockedSite(source)
  if (isPage) return undefined
  return source.includes('/') ? engageMessage.errorParsing : engageMessage.handleNotFound
}

contacts.post('/findContact', async c => {
  const source = (await bodyOf(c, { msg: is.text })).msg.trim()
  const errMsg = whyNotFound(c, source)
  // A refusal is a normal answer with `errMsg`, and nothing is stored.
  if (errMsg) return c.json({ errMsg })
  const terms = analyse(c, source)
  const { from } = identify(source)
  const contact: EngageContact = { _id: crypto.randomUUID(), source, from, contactType: 'prospect', terms }
  contactsOf(c).push(contact)
  return c.json(contact)
})

contacts.get('/deleteContact', c => {
  const list = contactsOf(c)
  const index = list.findIndex(({ _id }) => _id === c.req.query('id'))
  // For an unknown id the index is -1, and `splice(-1, 1)` would remove the last contact.
  if (index >= 0) list.splice(index, 1)
  return c.json({})
})

contacts.get('/getContactHistory', c => {
  const sent = [...sharesOf(c).values()].filter(share => share.contactShare && share.contactguid === c.req.query('id'))
  // Latest first, compared as text. `filter` has made a new array, so the stored shares keep their
  // order.
  sent.sort((a, b) => String(b.postTime).localeCompare(String(a.postTime)))
  return c.json(
    sent.map((share): ContactHistoryEntry => {
      const { CreatedOn, Domain, Image, Link, postTime, sURL, Title } = share
      const hitCountArr = readsOf(share).map(date => ({ date }))
      return {
        sURL: `c${sURL}`,
        share: { CreatedOn, Domain, Image, Link, Title },
        postDateTime: postTime!,
        hitCountArr,
      }
    }),
  )
})

const MOST = 60
/** Interests by language, with the filters. */
const searchFor = (value: unknown): value is ContactTerms & ContactSearch =>
  is.record<ContactSearch>({ contactLang: is.text, since: is.text, type: is.oneOf('PROF', 'PERS') })(value) &&
  is.optional(is.tableOf(is.listOf(isTerm)))((value as ContactTerms)[value.contactLang])
/**
 * `searchFor` can use this before its declaration because it reads it only when called. The third
 * number of a term isn't checked.
 */
const isTerm = (value: unknown): value is ContactTerm =>
  Array.isArray(value) && is.text(value[0]) && is.number(value[1])

const kinds = { PROF: 'professional', PERS: 'personal' } as const satisfies Record<string, InterestKind>

/** Sorted by how well they fit the contact's interests. */
contacts.post('/getArticlesForContact', async c => {
  const { terms } = await bodyOf(c, { terms: searchFor })
  const { contactLang, since, type } = terms
  const wanted = terms[contactLang]?.[kinds[type]] ?? []
  // `since` is a number of days as text: `'7'` reaches back one week. If it isn't numeric, `from`
  // is NaN and no article passes.
  const from = Date.now() - Number(since) * DAY
  const worth = ({ Content = '', Title = '' }: Article) => {
    const words = `${Title}, ${Content}`.toLowerCase()
    // A term counts once per article, also inside a longer word. With the weights 0.3 for
    // “pensions” and 0.2 for “tax”, an article that has both is worth 0.5.
    return wanted.reduce((sum, [text, weight]) => sum + (words.includes(text.toLowerCase()) ? weight : 0), 0)
  }
  const found = libraryFor(c)
    .filter(article => article.lang === contactLang && Date.parse(String(article.CreatedOn)) >= from)
    .map(article => ({ article, worth: worth(article) }))
    .filter(({ worth }) => worth > 0)
    .sort((a, b) => b.worth - a.worth)
  // Cut only after `personalise` has dropped hidden articles, so that these don't use up places.
  return c.json(personalise(c)(found.map(({ article }) => article)).slice(0, MOST))
})
