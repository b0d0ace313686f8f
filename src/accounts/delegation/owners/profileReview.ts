import { langDoc } from '@/session/LangService'
import type { NetworkKey, SocialNetworks } from '@/session/types/NetworkAccount'
import { getMainUserSettings } from '@/session/UserData'
import { openProfileReview } from '../../openProfileReview'

/** A profile, or with an `id` a page or further account below it. */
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

/** The connected profiles of an owner, which a delegate may manage on the compliance vendor's site. */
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

export const getProfileReviewLink = (ownerOid: string, { code }: ReviewSection, { id }: ReviewRow) =>
  openProfileReview(ownerOid, getMainUserSettings().profile ?? {}, code, id)
