import { deployment } from '@/platform/deployment'
import { langDoc } from '@/session/LangService'

/** A way to somebody: a link to a page of research, with the words around it. */
export interface Way {
  before: string
  link: string
  address: string
}

const executives = 'VP OR CEO OR CHIEF OR CFO OR COO OR CTO OR CCO OR President'

/** Puts words beside each other; some languages go without some of them. */
const words = (...parts: (string | false | undefined)[]) => parts.filter(Boolean).join(' ').replace(/ +/g, ' ').trim()

function pageOf(site: keyof typeof deployment.researchSites, path: string, query: Record<string, string> = {}) {
  const values = Object.entries(query).map(([key, value]) => `${key}=${encodeURIComponent(value)}`)
  return `${deployment.researchSites[site]}${path}${values.length ? `?${values.join('&')}` : ''}`
}

const searchNetwork = (what: 'people' | 'companies', keywords: string) =>
  pageOf('linkedIn', `/search/results/${what}`, { keywords })
const searchWeb = (...terms: (string | false | undefined)[]) =>
  pageOf('web', '/search', { hl: 'en', as_q: terms.filter(Boolean).join(' AND ') })

/** Where one can get in touch with a person, perhaps of a company, or with a company itself. */
export function waysTo(name: string, isCompany: boolean, company?: string) {
  const texts = langDoc.share
  const person: Way = {
    before: texts.msgConn,
    link: words(name, texts.LI),
    address: searchNetwork('people', name),
  }
  const staff: Way = {
    before: texts.msgConn,
    link: words(texts.exAt, name, texts.LI),
    address: searchNetwork('people', `${name} AND (${executives})`),
  }
  const follow = (link: string, address: string): Way => ({ before: texts.follow, link, address })
  const firm = isCompany ? name : company

  return [
    {
      title: isCompany ? texts.LIMsgEx : words(texts.LIMsg, name),
      ways: [
        isCompany ? staff : person,
        { before: texts.youMayNeed, link: texts.LIPre, address: pageOf('linkedInPremium', '/') },
      ],
    },
    {
      title: words(texts.findOther, name),
      ways: [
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
      ways: [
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

/** What one can read about a person and their company, or about a company. */
export function readingAbout(name: string, company?: string) {
  const texts = langDoc.share
  const subject = company ? `${name} & ${company}` : name
  return {
    title: words(texts.readUpon, subject),
    about: words(texts.doYourHomeWork, subject),
    search: words(texts.search, subject, texts.on),
    address: searchWeb(name, company),
  }
}
