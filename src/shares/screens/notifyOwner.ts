/*
 * Lets a delegate have the server e-mail the owner of the account they act for. Owners who don't
 * take such mails get none, and the delegate is told so instead. Otherwise a question may come
 * first, and success is reported only once the server has answered.
 */
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { post } from '@/session/http'
import { langDoc } from '@/session/LangService'
import type { DelegationLink } from '@/session/types/DelegationLink'
import { fullName, getCurrAccOwnerDelegatingFor } from '@/session/UserData'

/** Has the server e-mail the owner. Returns whether it did. */
export const notifyAccountOwnerReco = async (owner: Partial<DelegationLink>) =>
  (await post('/notifyAccountOwnerReco?bp=t', owner)) !== undefined

/** E-mails the current account's owner about shares that a delegate has recommended or scheduled. */
export async function notifyAccOwner(asksFirst: boolean) {
  const owner = getCurrAccOwnerDelegatingFor()
  if (!owner.oid) return
  const name = fullName({ firstName: owner.firstName ?? '', lastName: owner.lastName ?? '' })
  const texts = langDoc.controller
  // Missing notification settings count as switched off.
  if (!owner.notifications?.recommendNotify)
    return showAlert(
      `${name} ${texts.disabledRecommendNotifyBody}`,
      'OK',
      `${name} ${texts.disabledRecommendNotifyTitle}`,
    )

  // With `allowSuperPublisher`, the question is skipped even if the caller wants it.
  if (asksFirst && !owner.allowSuperPublisher) {
    const buttons = noOrYes(texts.cancel, texts.confirmRecommendNotifyBtn)
    const words = `${name} ${texts.confirmRecommendNotifyBody}`
    if (!(await confirmAlert(texts.confirmRecommendNotifyTitle, words, buttons))) return
  }
  // When the request fails, no message is shown from here.
  if (await notifyAccountOwnerReco(owner)) await showAlert(name + texts.hasBeenNotified)
}
