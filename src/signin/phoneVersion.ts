import { device } from '@/platform/device'
import { local } from '@/platform/storage'
import { checkForNewestVersion, receivedEvent } from '@/session/phone/update'

const ANSWER_TIMEOUT = 3_000

/** Stores which version of the code runs, and loads a newer one if there is one: the phone app restarts with it. */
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

/** `undefined` when the phone doesn't answer in time. */
const installedVersion = () =>
  Promise.race([
    device.appVersion?.().catch(() => undefined),
    new Promise<undefined>(resolve => setTimeout(resolve, ANSWER_TIMEOUT)),
  ])
