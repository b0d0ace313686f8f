import { device } from '@/platform/device'
import { local } from '@/platform/storage'
import { checkForNewestVersion, receivedEvent } from '@/session/phone/update'

const ANSWER_WITHIN = 3_000

/** Notes which code runs, and takes newer code when there is some: the phone app then starts again from that. */
export async function checkVersion() {
  const installed = await installedVersion()
  if (installed) {
    const running = local.get('installedAppVer')
    const newPackage = local.get('installedStoreVer') !== installed
    local.set('installedStoreVer', installed)
    if (newPackage || !running || checkForNewestVersion(installed, running)) local.set('installedAppVer', installed)
  }
  await receivedEvent()
}

/** The phone may never answer; the start goes on without its version then. */
const installedVersion = () =>
  Promise.race([
    device.appVersion?.().catch(() => undefined),
    new Promise<undefined>(resolve => setTimeout(resolve, ANSWER_WITHIN)),
  ])
