/*
 * Shows a contact's interests and the articles found for them. `openedContact` brings an entry of
 * the list and the data of the plug-in into one form, from which `ContactCtrl` starts. Each choice
 * first changes `search` or the language and then reloads the list, because the search reads both
 * only when it runs.
 */
import { computed, reactive, ref, type Reactive } from 'vue'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { Article } from '@/articles/types/Article'
import { periodChoices, periodInWords } from '@/interests/search/periods'
import { deployment } from '@/platform/deployment'
import { langDoc } from '@/session/LangService'
import type { ContentLanguage } from '@/session/types/UserSettings'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongList } from '@/ui/lists/useLongList'
import { choicesOf } from '@/ui/menus/MenuItem'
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
  // Data without a `cguid` is left in place; only a contact that can be opened is cleared.
  const { articles, data } = deployment.contact as PluginContact
  if (!data?.cguid) return undefined
  deployment.contact = {}
  // `errorMsg` is taken out because everything that remains becomes the terms.
  const { cguid, cType, errorMsg: _, ...terms } = data
  return { contactguid: cguid, contactType: cType, terms, articles, startsWithTerms: true }
}

const typeOf = { professional: 'PROF', personal: 'PERS' } as const

/** The interests of a contact, and articles about them. */
export function ContactCtrl({ articles = [], contactguid, startsWithTerms = false, terms }: OpenedContact) {
  const interests = useInterests(terms)
  const { askForTerms, lacksTerms, language, languages } = interests
  // The language isn't kept here: it belongs to the interests and is added for each search.
  const search = reactive<Omit<ContactSearch, 'contactLang'>>({ type: 'PROF', since: '7' })

  const findArticles = () =>
    getContactArticles({ ...search, contactLang: language.value }, interests.terms.value, contactguid)
  // Known articles are shown as they are. A later `load()` passes none and so searches.
  const list = useLongList(useLoadedList((known?: Article[]) => known ?? findArticles()))
  // Articles that came with the contact only need their permissions. An empty list counts as none
  // and starts a search.
  void list.load(articles.length ? getArticlePermissions(articles) : undefined)

  function choose(change: Partial<typeof search>) {
    Object.assign(search, change)
    return list.load()
  }
  function chooseLanguage(chosen: ContentLanguage) {
    language.value = chosen
    return list.load()
  }

  const showsTerms = ref(startsWithTerms)
  // While terms are lacking, the interests stay open and the user is asked for some.
  const closeTerms = () => (lacksTerms() ? askForTerms() : (showsTerms.value = false))

  /** The articles become those of the refined interests. */
  function refine(kind: InterestKind) {
    // Only the type changes here; the list isn't loaded until `finishRefining`.
    if (interests.refine(kind)) search.type = typeOf[kind]
  }

  async function finishRefining() {
    if (interests.refine()) await list.load()
  }

  function addNewTerms(kind: InterestKind) {
    interests.addNewTerms(kind)
    return list.load()
  }

  const types = () => [
    { value: 'PROF' as const, text: langDoc.searchCtrl.pro },
    { value: 'PERS' as const, text: langDoc.searchCtrl.pers },
  ]
  // Drops choices outside 1 to 365, and also values that aren't numbers: an empty text counts as
  // 0, and NaN fails both comparisons.
  const periods = () => periodChoices().filter(({ value }) => Number(value) >= 1 && Number(value) <= 365)

  // The three functions come after the spread, so they replace those of the same name in
  // `interests`.
  return {
    list,
    interests: { ...interests, refine, finishRefining, addNewTerms },
    showsTerms,
    closeTerms,
    periodName: computed(() => periodInWords(search.since)),
    // The menus are functions, so that each opening marks the choice of that moment.
    periods: () => choicesOf(periods(), search.since, since => choose({ since })),
    types: () => choicesOf(types(), search.type, type => choose({ type })),
    languages: () =>
      choicesOf(
        languages.map(value => ({ value, text: languageName(value) })),
        language.value,
        chooseLanguage,
      ),
  }
}

/**
 * The interests as a template or reactive object gives them, with their refs unwrapped.
 */
export type RefinedInterests = Reactive<ReturnType<typeof ContactCtrl>>['interests']
