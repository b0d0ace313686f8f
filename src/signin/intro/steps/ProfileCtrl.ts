import { ref } from 'vue'
import { loadNewWinJS } from '@/platform/windows'
import { showAlert } from '@/session/alerts'
import { get } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import type { Profile } from '@/session/types/UserSettings'
import { updateSettings, user } from '@/session/UserData'
import { emailValidation } from '@/ui/format/texts'
import type { IntroForm } from '../introForm'
import type { StepAction } from '../stepOrder'

const getIndustries = async () => (await get<{ name: string }[]>('/getIndustries')) ?? []

export function missingDetails(profile?: Partial<Profile>) {
  return {
    email: !emailValidation(profile?.email ?? ''),
    industry: !profile?.industries?.[0],
    company: !profile?.company,
  }
}

/** For users without an organisation. */
export function ProfileCtrl(form: IntroForm, goOn: () => Promise<void>) {
  const industries = ref<string[]>([])
  const asks = ref(missingDetails())

  async function loadIndustries() {
    industries.value = (await getIndustries()).map(({ name }) => name)
  }

  async function prepare(): Promise<StepAction> {
    asks.value = missingDetails(user.settings.profile)
    const { email, industries: chosen, company } = user.settings.profile ?? {}
    form.accountEmail ||= email ?? ''
    form.industry ||= chosen?.[0] ?? ''
    form.company ||= company ?? ''
    await loadIndustries()
    return 'show'
  }

  /** Opens the terms or the privacy policy. */
  const loadNewWin = (path: string) => loadNewWinJS(user.settings.disObj?.lang === 'fr' ? `${path}?lang=fr` : path)

  async function checkAccountEmail() {
    const { accountEmail, industry, company, TCChecked } = form
    if (!emailValidation(accountEmail)) return showAlert(langDoc.controller.validEmail)
    if (!industry) return showAlert(langDoc.intro.industryPlaceHolder)

    const details = { email: accountEmail, industries: [industry], company, companyArr: [company] }
    const saving = updateSettings('GDRP', record => {
      record.profile = { ...record.profile!, ...details }
      record.GDRP = { TCChecked, date: new Date().toISOString() }
    })
    if (await whileLoading(() => saving)) await goOn()
  }

  return { industries, asks, loadIndustries, prepare, loadNewWin, checkAccountEmail }
}
