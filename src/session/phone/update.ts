import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { local } from '@/platform/storage'
import { willReturn } from '@/platform/windows'
import { send } from '../http'
import { langDoc } from '../LangService'

/** `msg` and `error` are texts for the user. */
export interface UpdateResult {
  update: boolean
  msg?: string
  error?: string
}

const nothingNew: UpdateResult = { update: false }

/**
 * Runs at every start of the phone app. After an installation, it moves the app's files to a folder where they can be
 * updated; later it looks for newer code. Never settles when the app starts again from other files.
 */
export async function receivedEvent(): Promise<UpdateResult> {
  const page = await device.codeFolder?.moveIn().catch(() => undefined)
  return page ? startFrom(page) : checkServerVer()
}

/** Installs newer code, or with `checkOnly` just says whether there is any. */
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

/** Whether version `a` is newer than `b`. */
export function checkForNewestVersion(a: string, b: string): boolean {
  const [newer, older] = [a, b].map(version => version.split('.').map(Number))
  for (const index of [0, 1, 2]) {
    if (newer![index]! > older![index]!) return true
    if (newer![index] !== older![index]) return false
  }
  return false
}

/** Downloads a version, checks its signature, and starts again from it. */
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

/** The signature covers the version as well, so that nobody can offer an old package as a new one. */
async function isGenuine(version: string, archive: Bytes, signature: Bytes): Promise<boolean> {
  const publicKey = Uint8Array.from(atob(deployment.updateKey), character => character.charCodeAt(0))
  const key = await crypto.subtle.importKey('spki', publicKey, algorithm, false, ['verify'])
  const label = new TextEncoder().encode(`${version}\n`)
  const signed = new Uint8Array(label.length + archive.length)
  signed.set(label)
  signed.set(archive, label.length)
  return crypto.subtle.verify(algorithm, key, signature, signed)
}

/** The page ends here, so this never settles. */
function startFrom(page: string): Promise<never> {
  willReturn()
  device.codeFolder!.start(page)
  return new Promise(() => {})
}
