/*
 * Asks a user for e-mail, industry and company, and saves them with `TCChecked` and the date.
 * `prepare` comes first: it notes which details the settings lack, fills the form and loads the
 * industries. `checkAccountEmail` then checks the form, saves, and calls `goOn`.
 */
import { ref } from 'vue'
import { showAlert } from '@/session/alerts'
import { get } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import type { Profile } from '@/session/types/UserSettings'
import { updateSettings, user } from '@/session/UserData'
import { emailValidation } from '@/ui/format/texts'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import type { IntroForm } from '../introForm'
import type { StepAction } from '../stepOrder'

const getIndustries = async () => (await get<{ name: string }[]>('/getIndustries'))?.map(({ name }) => name)

export function missingDetails(profile?: Partial<Profile>) {
  return {
    email: !emailValidation(profile?.email ?? ''),
    industry: !profile?.industries?.[0],
    company: !profile?.company,
  }
}

/** For users without an organisation. */
export function ProfileCtrl(form: IntroForm, goOn: () => Promise<void>) {
  const { entries: industries, load: loadIndustries } = useLoadedList(getIndustries)
  const asks = ref(missingDetails())

  async function prepare(): Promise<StepAction> {
    // Reads the settings, not the form: a field that is asked for doesn't vanish while the user
    // fills it in.
    asks.value = missingDetails(user.settings.profile)
    const { email, industries: chosen, company } = user.settings.profile ?? {}
    // `||=` leaves alone what the form already holds, so coming back to this step doesn't
    // overwrite an entry.
    form.accountEmail ||= email ?? ''
    form.industry ||= chosen?.[0] ?? ''
    form.company ||= company ?? ''
    await loadIndustries()
    return 'show'
  }

  async function checkAccountEmail() {
    const { accountEmail, industry, company, TCChecked } = form
    if (!emailValidation(accountEmail)) return showAlert(langDoc.controller.validEmail)
    if (!industry) return showAlert(langDoc.intro.industryPlaceHolder)

    const details = { email: accountEmail, industries: [industry], company, companyArr: [company] }
    // Spreading the old profile first keeps its other fields; `details` wins where both have one.
    const saving = updateSettings('GDRP', record => {
      record.profile = { ...record.profile!, ...details }
      record.GDRP = { TCChecked, date: new Date().toISOString() }
    })
    // Without a truthy result from saving, the user stays on this step.
    if (await whileLoading(() => saving)) await goOn()
  }

  return { industries, asks, loadIndustries, prepare, checkAccountEmail }
}
