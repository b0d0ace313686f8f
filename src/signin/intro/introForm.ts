import { reactive } from 'vue'
import type { InterestTerm } from '@/interests/Terms'
import { useUnsaved } from '@/session/unsaved'
import { getUUID } from '@/session/UserData'

/** What a new user enters in the first steps. */
export interface IntroForm {
  accountEmail: string
  industry: string
  company: string
  /** The user accepts the terms and the privacy policy. */
  TCChecked: boolean
  /** `null` until the interests are loaded. */
  termList: InterestTerm[] | null
  /** An interest that isn't on the list yet. */
  newTerm: string
}

/** Kept until the first steps are done: connecting a network reloads the page, and the session may expire. */
export function useIntroForm() {
  const form = reactive<IntroForm>({
    accountEmail: '',
    industry: '',
    company: '',
    TCChecked: false,
    termList: null,
    newTerm: '',
  })
  const { left, settle } = useUnsaved('first steps', () => (getUUID() ? { ...form } : undefined))
  return { form: Object.assign(form, left), forgetForm: settle }
}
