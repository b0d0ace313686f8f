/*
 * Builds the titles, link texts and addresses for finding, contacting and reading about a person
 * or company. `researchLinks` gives three groups of links and `readingAbout` the texts and one web
 * search around articles. Both read `langDoc.share` when called, and both build their addresses
 * through `pageOf`, which encodes the search values. Nothing is fetched or opened here.
 */
import { encode } from '@/platform/address'
import { deployment } from '@/platform/deployment'
import { langDoc } from '@/session/LangService'

/** A link to another site that helps to find or reach a person or company. */
interface ResearchLink {
  /** The text before the link. */
  before: string
  link: string
  address: string
}

/**
 * `staff` puts this in parentheses, so that the name's AND applies to the whole list of
 * alternatives and not just to the first.
 */
const executives = 'VP OR CEO OR CHIEF OR CFO OR COO OR CTO OR CCO OR President'

/** Joins words with blanks. Some are empty in some languages. */
const words = (...parts: (string | false | undefined)[]) => parts.filter(Boolean).join(' ').replace(/ +/g, ' ').trim()

/**
 * Values are encoded, but keys and `path` go in as they are, so those must be fit for an address
 * already. With an empty `query` there is no "?" either.
 */
function pageOf(site: keyof typeof deployment.researchSites, path: string, query: Record<string, string> = {}) {
  const values = Object.entries(query).map(([key, value]) => `${key}=${encode(value)}`)
  return `${deployment.researchSites[site]}${path}${values.length ? `?${values.join('&')}` : ''}`
}

const searchNetwork = (what: 'people' | 'companies', keywords: string) =>
  pageOf('linkedIn', `/search/results/${what}`, { keywords })
/**
 * Terms that are missing drop out before joining: "Ann", "contact", "phone" and no company give
 * "Ann AND contact AND phone", without a dangling AND.
 */
const searchWeb = (...terms: (string | false | undefined)[]) =>
  pageOf('web', '/search', { hl: 'en', as_q: terms.filter(Boolean).join(' AND ') })

/** Links for contacting a person, who may work at `company`, or a company itself. */
export function researchLinks(name: string, isCompany: boolean, company?: string) {
  const texts = langDoc.share
  const person: ResearchLink = {
    before: texts.msgConn,
    link: words(name, texts.LI),
    address: searchNetwork('people', name),
  }
  // Takes the place of `person` when `name` is a company: it looks for people in leading posts
  // there.
  const staff: ResearchLink = {
    before: texts.msgConn,
    link: words(texts.exAt, name, texts.LI),
    address: searchNetwork('people', `${name} AND (${executives})`),
  }
  const follow = (link: string, address: string): ResearchLink => ({ before: texts.follow, link, address })
  // The company to follow: the name itself, or the person's employer. When a person has none, both
  // links to a firm are left out of the last group.
  const firm = isCompany ? name : company

  return [
    {
      title: isCompany ? texts.LIMsgEx : words(texts.LIMsg, name),
      links: [
        isCompany ? staff : person,
        { before: texts.youMayNeed, link: texts.LIPre, address: pageOf('linkedInPremium', '/') },
      ],
    },
    {
      title: words(texts.findOther, name),
      links: [
        {
          before: texts.findPhysical,
          link: texts.goodStartingPoint,
          address: searchWeb(name, 'contact', 'Mailing Address', company),
        },
        {
          before: texts.oldPhone,
          link: words(texts.find, name + texts.number),
          address: searchWeb(name, 'contact', 'phone', company),
        },
      ],
    },
    {
      title: words(texts.socialEngage, name),
      links: [
        ...(isCompany
          ? []
          : [person, follow(words(name, texts.TW), pageOf('x', '/search', { q: `"${name}"`, f: 'users' }))]),
        ...(firm
          ? [
              follow(words(firm, texts.LI), searchNetwork('companies', firm)),
              follow(words(firm, texts.tw), pageOf('x', '/search', { q: firm, src: 'typd', mode: 'users' })),
            ]
          : []),
      ],
    },
  ]
}

/** The texts around articles about a person and their company, or about a company. */
export function readingAbout(name: string, company?: string) {
  const texts = langDoc.share
  // Just for the texts, as in "Ann & B". The search gets name and company separately and joins
  // them with AND.
  const subject = company ? `${name} & ${company}` : name
  return {
    title: words(texts.readUpon, subject),
    about: words(texts.doYourHomeWork, subject),
    search: words(texts.search, subject, texts.on),
    address: searchWeb(name, company),
  }
}
