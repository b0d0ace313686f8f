import { showAlert } from '@/session/alerts'
import { whileLoading } from '@/session/loader'
import { fullName } from '@/session/UserData'
import { loadExternalWin } from '@/ui/externalLinks'
import * as DelegationService from './delegation/DelegationService'

/** Opens the compliance vendor's page for a profile, or with an `id` for a page or further account below it. */
export async function openProfileReview(
  ownerOid: string,
  person: { email?: string; firstName?: string; lastName?: string },
  code: 'LI' | 'TW' | 'FB',
  id?: string,
) {
  const { email = '', firstName = '', lastName = '' } = person
  const answer = await whileLoading(() =>
    DelegationService.getProfileReviewLink(ownerOid, email, fullName({ firstName, lastName }), code, id),
  )
  if (answer?.url) await loadExternalWin(answer.url)
  else if (answer?.error) await showAlert(answer.error)
}
