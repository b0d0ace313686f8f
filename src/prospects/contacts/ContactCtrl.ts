import { computed, reactive, ref, type Reactive } from 'vue'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { Article } from '@/articles/types/Article'
import { periodChoices, periodInWords } from '@/interests/search/periods'
import { deployment } from '@/platform/deployment'
import { langDoc } from '@/session/LangService'
import type { ContentLanguage } from '@/session/types/UserSettings'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongList } from '@/ui/lists/useLongList'
import type { MenuItem } from '@/ui/menus/MenuItem'
import { contactName } from './contactName'
import { getContactArticles } from './EngageService'
import { languageName, useInterests } from './interests'
import type { ContactSearch, ContactTerms, EngageContact, InterestKind, PluginContact } from './records'

/** Whoever a contact page is about. */
export interface OpenedContact {
  contactguid: string
  contactType?: string
  name?: string
  /** Where they get their mail, when it is by that that they are known. */
  email?: string
  terms: ContactTerms
  articles?: Article[]
  /** Their interests are the first thing to see. */
  startsWithTerms?: boolean
}

/** The contact that the list has opened, else the one that the plug-in's page has handed over: that one only once. */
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

/** What a contact is interested in, and the articles that go with it. */
export function ContactCtrl({ articles = [], contactguid, startsWithTerms = false, terms }: OpenedContact) {
  const interests = useInterests(terms)
  const { isUnreadable, language, languages, tellUnreadable } = interests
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
  const closeTerms = () => (isUnreadable() ? tellUnreadable() : (showsTerms.value = false))

  /** The articles follow what is refined. */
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
          .map(({ days, text }): MenuItem => ({
            text,
            checked: days === search.since,
            act: () => choose({ since: days }),
          })),
    },
    type: {
      name: computed(() => typeNames()[search.type]),
      choices: () =>
        (['PROF', 'PERS'] as const).map((type): MenuItem => ({
          text: typeNames()[type],
          checked: type === search.type,
          act: () => choose({ type }),
        })),
    },
    language: {
      name: computed(() => languageName(language.value)),
      choices: () =>
        languages.map((contactLang: ContentLanguage): MenuItem => ({
          text: languageName(contactLang),
          checked: contactLang === language.value,
          act: () => choose({ contactLang }),
        })),
    },
  }
}

export type RefinedInterests = Reactive<ReturnType<typeof ContactCtrl>>['interests']
