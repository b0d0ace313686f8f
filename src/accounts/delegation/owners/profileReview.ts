import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import type { NetworkKey, SocialNetworks } from '@/session/types/NetworkAccount'
import { fullName, getMainUserSettings, user } from '@/session/UserData'
import { loadExternalWin } from '@/ui/externalLinks'
import * as DelegationService from '../DelegationService'

/** A profile, or with an id a page or further account below it. */
interface ReviewRow {
  id?: string
  handle?: string
  pic?: string
}

interface ReviewSection {
  network: NetworkKey
  /** The compliance vendor's name for the network. */
  code: 'LI' | 'TW' | 'FB'
  title: string
  rows: ReviewRow[]
}

/** The profiles of an owner whose review a delegate may ask for: those of connected networks. */
export function reviewSections({ LinkedIn, Twitter, Facebook }: SocialNetworks = {}): ReviewSection[] {
  const { linkedIn, twitter, facebook } = langDoc.social
  const profile = ({ handle, pic }: ReviewRow) => ({ handle, pic })
  const pages = Object.values(LinkedIn?.accounts ?? {}).sort((a, b) => a.handle.localeCompare(b.handle))
  const further = Object.values(Twitter?.accounts ?? {}).filter(({ valid }) => valid)
  const sections: ReviewSection[] = [
    { network: 'LinkedIn', code: 'LI', title: linkedIn, rows: LinkedIn?.valid ? [profile(LinkedIn), ...pages] : [] },
    { network: 'Twitter', code: 'TW', title: twitter, rows: Twitter?.valid ? [profile(Twitter), ...further] : [] },
    {
      network: 'Facebook',
      code: 'FB',
      title: facebook,
      rows: Facebook?.valid ? Object.values(Facebook.accounts ?? {}) : [],
    },
  ]
  return sections.filter(({ rows }) => rows.length)
}

/** Opens the compliance vendor's page for one of an owner's profiles. */
export async function getProfileReviewLink(ownerOid: string, { code }: ReviewSection, { id }: ReviewRow) {
  const { email = '', ...named } = getMainUserSettings().profile ?? { firstName: '', lastName: '' }
  const answer = await whileLoading(() =>
    DelegationService.getProfileReviewLink(ownerOid, email, fullName(named), code, id),
  )
  if (!answer || user.complianceVendor !== 'ng') return
  if (answer.url) await loadExternalWin(answer.url)
  else if (answer.error) await showAlert(answer.error)
}
