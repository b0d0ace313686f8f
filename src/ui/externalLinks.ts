import { outsideAddress } from '@/platform/address'
import { BBAccess, device } from '@/platform/device'
import { openOutside } from '@/platform/windows'
import { confirmAlert, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { updateSettingsPartial, user } from '@/session/UserData'

/** Opens an outside page in another window. The first time, the user is asked. */
export async function loadExternalWin(address: string | undefined, skipNotice = false) {
  if (!outsideAddress(address)) return
  if (!skipNotice && !user.settings.disObj?.lW) {
    const { externalLink, enxternalLinkMsg } = langDoc.controller
    if (!(await confirmAlert(externalLink, enxternalLinkMsg))) return
    void updateSettingsPartial({ disObj: { lW: true } }, 'ConfirmExtWin')
  }
  openOutside(address)
}

/** Opens a page that phones may only open in their organisation's secure browser. */
export async function loadIntent(address: string) {
  if (!device.apps) return void openOutside(address)
  if (!root.BBAccessInstalled) return showAlert('Blackberry Access needs to be installed.')
  const link = device.platform === 'android' ? address : `${BBAccess.ios}open?url=${encodeURIComponent(address)}`
  await device.apps.launch(BBAccess, link).catch(() => undefined)
}
