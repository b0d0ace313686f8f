import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { local } from '@/platform/storage'
import { send } from '../http'
import { langDoc } from '../LangService'

/** What a look for newer code came to; `error` is a text for the person. */
export interface UpdateResult {
  update: boolean
  msg?: string
  error?: string
}

const nothingNew: UpdateResult = { update: false }

/**
 * What every start of the phone app does first: the first one after an installation moves into the folder that can be
 * updated, each later one takes newer code. Never settles when the app starts again from other files.
 */
export async function receivedEvent(): Promise<UpdateResult> {
  const page = await device.codeFolder?.moveIn().catch(() => undefined)
  return page ? startFrom(page) : checkServerVer()
}

/** Asks the server for newer code and takes it, or with `checkOnly` just tells that there is some. */
export async function checkServerVer(checkOnly = false): Promise<UpdateResult> {
  if (!device.codeFolder) return nothingNew
  const installed = local.get('installedAppVer') ?? ''
  const system = device.osVersion ? { deviceVer: device.osVersion, platform: device.platform } : {}
  const outcome = await send<{ ver?: string; updatePath: string } | null>('POST', '/checkAppVersion', {
    ver: installed,
    appName: deployment.appName,
    ...system,
  })
  if (outcome.kind !== 'answer' || !outcome.body) return nothingNew

  const { ver, updatePath } = outcome.body
  if (!ver) return { update: false, error: langDoc.service.updateFromAppStoreMsg }
  if (!checkForNewestVersion(ver, installed)) return nothingNew
  return checkOnly ? { update: true, msg: langDoc.service.updateMsg } : sync(updatePath, ver)
}

/** Whether version a is newer than b; both have three numbers. */
export function checkForNewestVersion(a: string, b: string): boolean {
  const [newer, older] = [a, b].map(version => version.split('.').map(Number))
  for (const place of [0, 1, 2]) {
    if (newer![place]! > older![place]!) return true
    if (newer![place] !== older![place]) return false
  }
  return false
}

/** Downloads a version, and starts again from it when it really is the service's own. */
async function sync(path: string, version: string): Promise<UpdateResult> {
  try {
    const [archive, signature] = await Promise.all([path, `${path}.sig`].map(download))
    if (!(await isGenuine(version, archive!, signature!))) throw new Error('The package is not signed by the service')
    const page = await device.codeFolder!.install(archive!)
    local.set('installedAppVer', version)
    return startFrom(page)
  } catch {
    return { update: false, error: langDoc.service.unableToConnectToServer }
  }
}

type Bytes = Uint8Array<ArrayBuffer>

async function download(path: string): Promise<Bytes> {
  const response = await fetch(deployment.serverURL + path)
  if (!response.ok) throw new Error(`${path} answers ${response.status}`)
  return new Uint8Array(await response.arrayBuffer())
}

const algorithm = { name: 'ECDSA', namedCurve: 'P-256', hash: 'SHA-256' }

/** The signature covers the version as well, so that an older package can't pass for a newer one. */
async function isGenuine(version: string, archive: Bytes, signature: Bytes): Promise<boolean> {
  const publicKey = Uint8Array.from(atob(deployment.updateKey), character => character.charCodeAt(0))
  const key = await crypto.subtle.importKey('spki', publicKey, algorithm, false, ['verify'])
  const label = new TextEncoder().encode(`${version}\n`)
  const signed = new Uint8Array(label.length + archive.length)
  signed.set(label)
  signed.set(archive, label.length)
  return crypto.subtle.verify(algorithm, key, signature, signed)
}

/** The page ends here: nobody gets an answer. */
function startFrom(page: string): Promise<never> {
  device.codeFolder!.start(page)
  return new Promise(() => {})
}
