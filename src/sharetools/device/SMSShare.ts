import type { CardHost } from '@/articles/types/CardHost'
import type { CardItem } from '@/articles/types/CardItem'
import type { Share } from '@/articles/types/Share'
import { encode } from '@/platform/address'
import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { markup } from '@/platform/markup'
import { local } from '@/platform/storage'
import { loadMailProtocol } from '@/platform/windows'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import { root } from '@/session/root'
import { logUser } from '@/session/usageLog'
import { getSMSApp, user } from '@/session/UserData'
import { shareIsExpired } from '@/shares/ShareArticleService'
import { NEW_MESSAGE } from '@/sms/conversations'
import { loadExternalWin, loadIntent } from '@/ui/externalLinks'
import { makeDeviceShare, refreshHistory, textOf } from './deviceShare'
import HideableNotice from './HideableNotice.vue'

/** Shares an article by text message, in the app in which the user texts. Returns whether that was opened. */
export async function SMSShare(article: CardItem, position: number, host: CardHost): Promise<boolean> {
  if (shareIsExpired(article)) return false
  const channel = getSMSApp()
  if (!channel) return false
  if (channel === 'celltrustMissing') return openCellTrustMissing()
  if (channel === 'celltrustWeb' && !(await openCellTrustWebConfirm())) return false

  const kind = channel === 'device' ? 'shareByDeviceSMS' : 'shareByInAppSMS'
  const share = await makeDeviceShare(article, kind, position, host)
  if (!share) return false
  logUser('shareBySms', article.Link || share.Link)
  await openSMSShare(share)
  await refreshHistory()
  return true
}

async function openSMSShare(share: Share) {
  const text = textOf(share, share.Title && share.Link ? `${share.Title}\n` : '')
  const encoded = encode(text)
  const { device: app, web } = user.settings.entTools?.celltrustProtocols ?? {}
  const channel = getSMSApp()

  if (channel === 'tlv')
    await go(root.isMobile ? 'main.smschat' : 'main.smscontacts', { contactUID: NEW_MESSAGE, theMessage: text }, true)
  else if (channel === 'celltrustApp' && app)
    (device.inAppBrowser ?? window).open(`${app}?text=${encoded}`, '_system', 'location=no')
  else if (channel === 'celltrustWeb' && web) await loadExternalWin(web.replace('{0}', () => encoded))
  else if (channel === 'device') device.smsComposer!.open(text)
  else if (channel === 'mobileWeb') loadMailProtocol(`sms:?&body=${encoded}`)
  else await showAlert(langDoc.controller.noSMSAlert, langDoc.controller.btnOk, langDoc.controller.noSMS)
}

async function openCellTrustMissing() {
  const { missing, missingTitle, notNow, takeMe } = langDoc.shareTools.secureSms
  if (await confirmAlert(missingTitle, missing, noOrYes(notNow, takeMe)))
    await loadIntent(deployment.cellTrustSignUpURL)
  return false
}

const hiddenAs = 'celltrustWebHide'

/** Asks whether the user has access to the provider's web site. */
async function openCellTrustWebConfirm(): Promise<boolean> {
  if (local.get(hiddenAs)) return true
  const { hide: label, web, webEnd, webTitle } = langDoc.shareTools.secureSms
  const address = deployment.cellTrustSignUpURL
  const words = markup`${web}<a href="${address}" target="_blank" rel="noopener">${address}</a>${webEnd}`
  const note = (hide: boolean) => (hide ? local.set(hiddenAs, 'hide') : local.remove(hiddenAs))
  const buttons = noOrYes(langDoc.controller.btnCancel, langDoc.sharedTerms.continue)
  return !!(await confirmAlert(webTitle, HideableNotice, buttons, { props: { words, label, note } }))
}
