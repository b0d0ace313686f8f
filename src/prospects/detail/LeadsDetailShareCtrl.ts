import { computed, ref } from 'vue'
import { getResearchArticles } from '@/articles/content/ArticleResearch'
import { openModal } from '@/ui/dialogs/modals'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { setCompany, setLeadStatus } from '../LeadsService'
import { escapeKey, targetOf } from '../leadTargets'
import CompanyModal from './CompanyModal.vue'
import { readingAbout, researchLinks } from './research'
import { useLead } from './useLead'

/** How to approach a person or company in the news of a lead. Opening this page marks them as engaged. */
export function LeadsDetailShareCtrl(lid: string, name: string) {
  const lead = useLead(lid)
  const key = escapeKey(name)
  if (lead.value) setLeadStatus(lead.value, 'TC', key)

  const chosen = computed(() => lead.value && targetOf(lead.value, name)?.company)
  const isCompany = computed(() => !chosen.value && !!lead.value?.companies?.includes(name))
  /** Where the person works: as the user corrected it, else the first company in the news. */
  const companyName = computed(() => (isCompany.value ? undefined : (chosen.value ?? lead.value?.companies?.[0])))

  const articles = useLoadedList(() =>
    isCompany.value ? getResearchArticles('', name) : getResearchArticles(name, companyName.value ?? ''),
  )
  const isReading = ref(false)
  let askedFor: string | undefined

  /** Articles load when the user opens their section, once for each company. */
  function readUp(wanted = isReading.value) {
    isReading.value = wanted
    const about = companyName.value ?? ''
    if (!wanted || askedFor === about) return
    askedFor = about
    void articles.load()
  }

  async function loadCompanyModal() {
    const { companies = [] } = lead.value!
    const company = await openModal(CompanyModal, { person: name, companies, chosen: companyName.value })
    if (!company || company === companyName.value) return
    setCompany(lid, key, company)
    readUp()
  }

  const reading = computed(() => readingAbout(name, companyName.value))

  return {
    lead,
    companyName,
    research: computed(() => researchLinks(name, isCompany.value, companyName.value)),
    reading,
    articles,
    readUp,
    loadCompanyModal,
  }
}
