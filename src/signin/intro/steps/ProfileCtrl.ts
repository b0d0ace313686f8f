import { ref } from 'vue'
import { loadNewWinJS } from '@/platform/windows'
import { showAlert } from '@/session/alerts'
import { get } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import type { Profile } from '@/session/types/UserSettings'
import { updateSettings, user } from '@/session/UserData'
import { emailValidation } from '@/ui/format/texts'
import type { Entries } from '../introForm'

const getIndustries = async () => (await get<{ name: string }[]>('/getIndustries')) ?? []

/** What the profile doesn't tell yet. */
export function missingDetails(profile?: Partial<Profile>) {
  return {
    email: !emailValidation(profile?.email ?? ''),
    industry: !profile?.industries?.[0],
    company: !profile?.company,
  }
}

/** Who somebody without an organisation is, and their consent. */
export function ProfileCtrl(entries: Entries, goOn: () => Promise<void>) {
  const industries = ref<string[]>([])
  const asks = ref(missingDetails())

  async function loadIndustries() {
    industries.value = (await getIndustries()).map(({ name }) => name)
  }

  async function arrive() {
    asks.value = missingDetails(user.settings.profile)
    const { email, industries: chosen, company } = user.settings.profile ?? {}
    entries.accountEmail ||= email ?? ''
    entries.industry ||= chosen?.[0] ?? ''
    entries.company ||= company ?? ''
    await loadIndustries()
    return 'show' as const
  }

  /** Opens the terms or the privacy policy. */
  const loadNewWin = (path: string) => loadNewWinJS(user.settings.disObj?.lang === 'fr' ? `${path}?lang=fr` : path)

  async function checkAccountEmail() {
    const { accountEmail, industry, company, TCChecked } = entries
    if (!emailValidation(accountEmail)) return showAlert(langDoc.controller.validEmail)
    if (!industry) return showAlert(langDoc.intro.industryPlaceHolder)

    const details = { email: accountEmail, industries: [industry], company, companyArr: [company] }
    const saving = updateSettings('GDRP', record => {
      record.profile = { ...record.profile!, ...details }
      record.GDRP = { TCChecked, date: new Date().toISOString() }
    })
    if (await whileLoading(() => saving)) await goOn()
  }

  return { industries, asks, loadIndustries, arrive, loadNewWin, checkAccountEmail }
}
