import { computed, reactive, ref, type Reactive } from 'vue'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { Article } from '@/articles/types/Article'
import { periodChoices, periodInWords } from '@/interests/search/periods'
import { deployment } from '@/platform/deployment'
import { langDoc } from '@/session/LangService'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongList } from '@/ui/lists/useLongList'
import type { MenuItem } from '@/ui/menus/MenuItem'
import { contactName } from './contactName'
import { getContactArticles } from './EngageService'
import { languageName, useInterests } from './interests'
import type { ContactSearch, ContactTerms, EngageContact, InterestKind, PluginContact } from './records'

export interface OpenedContact {
  contactguid: string
  contactType?: string
  name?: string
  /** Set for a contact who was found by their e-mail address. */
  email?: string
  terms: ContactTerms
  articles?: Article[]
  /** Whether the page opens with the interests shown. */
  startsWithTerms?: boolean
}

/** The contact chosen in the list, else the one from the plug-in's page, which is taken once. */
export function openedContact(given?: EngageContact | null): OpenedContact | undefined {
  if (given) {
    const { _id, contactType, from, loadFromAppAdd, source, terms } = given
    return {
      contactguid: String(_id),
      contactType,
      name: contactName(source),
      email: from === 'GM' ? source : undefined,
      terms,
      startsWithTerms: loadFromAppAdd,
    }
  }
  const { articles, data } = deployment.contact as PluginContact
  if (!data?.cguid) return undefined
  deployment.contact = {}
  const { cguid, cType, errorMsg: _, ...terms } = data
  return { contactguid: cguid, contactType: cType, terms, articles, startsWithTerms: true }
}

const types = { professional: 'PROF', personal: 'PERS' } as const

/** The interests of a contact, and articles about them. */
export function ContactCtrl({ articles = [], contactguid, startsWithTerms = false, terms }: OpenedContact) {
  const interests = useInterests(terms)
  const { askForTerms, lacksTerms, language, languages } = interests
  const search = reactive<ContactSearch>({ type: 'PROF', contactLang: language.value, since: '7' })

  const list = useLongList(
    useLoadedList((known?: Article[]) => known ?? getContactArticles(search, interests.terms.value, contactguid)),
  )
  void list.load(articles.length ? getArticlePermissions(articles) : undefined)

  function choose(change: Partial<ContactSearch>) {
    Object.assign(search, change)
    language.value = search.contactLang
    return list.load()
  }

  const showsTerms = ref(startsWithTerms)
  const closeTerms = () => (lacksTerms() ? askForTerms() : (showsTerms.value = false))

  /** The articles become those of the refined interests. */
  function refine(kind: InterestKind) {
    if (interests.refine(kind)) search.type = types[kind]
  }

  async function finishRefining() {
    if (interests.refine()) await list.load()
  }

  function addNewTerms(kind: InterestKind) {
    interests.addNewTerms(kind)
    return list.load()
  }

  const typeNames = () => ({ PROF: langDoc.searchCtrl.pro, PERS: langDoc.searchCtrl.pers })
  const choice = <Key extends keyof ContactSearch>(key: Key, value: ContactSearch[Key], text: string): MenuItem => ({
    text,
    checked: search[key] === value,
    act: () => choose({ [key]: value }),
  })

  return {
    list,
    interests: { ...interests, refine, finishRefining, addNewTerms },
    showsTerms,
    closeTerms,
    period: {
      name: computed(() => periodInWords(search.since)),
      choices: () =>
        periodChoices()
          .filter(({ days }) => Number(days) >= 1 && Number(days) <= 365)
          .map(({ days, text }) => choice('since', days, text)),
    },
    type: {
      name: computed(() => typeNames()[search.type]),
      choices: () => (['PROF', 'PERS'] as const).map(type => choice('type', type, typeNames()[type])),
    },
    language: {
      name: computed(() => languageName(language.value)),
      choices: () => languages.map(lang => choice('contactLang', lang, languageName(lang))),
    },
  }
}

export type RefinedInterests = Reactive<ReturnType<typeof ContactCtrl>>['interests']
