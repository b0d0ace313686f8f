import { beforeAll, expect, test, vi } from 'vitest'
import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { local } from '@/platform/storage'
import { updateKey } from '@server/areas/service/update'
import { langDoc, setInitLang } from '../LangService'
import { checkForNewestVersion, checkServerVer, receivedEvent } from './update'

beforeAll(setInitLang)

function phoneWith(installed: string) {
  deployment.updateKey = updateKey
  local.set('installedAppVer', installed)
  const codeFolder = {
    moveIn: vi.fn(async (): Promise<string | undefined> => undefined),
    install: vi.fn(async () => 'file:///myapp/index.html'),
    start: vi.fn(),
  }
  device.codeFolder = codeFolder
  return codeFolder
}

const publish = (query: string) => fetch(`/sample/update?${query}`)

test.each([
  ['2.0.0', '1.9.9', true],
  ['1.10.0', '1.9.0', true],
  ['1.2.4', '1.2.3', true],
  ['1.2.3', '1.2.3', false],
  ['1.2.3', '1.3.0', false],
  ['1.3', '1.2.9', true],
  ['1.2', '1.2.1', false],
  ['1.2.1', '1.2', false],
])('version %s is newer than %s: %s', (a, b, newer) => expect(checkForNewestVersion(a, b)).toBe(newer))

test('installs a newer version that the service has signed, and starts from it', async () => {
  const folder = phoneWith('1.0.0')
  await publish('ver=1.0.1')
  void receivedEvent()
  await vi.waitFor(() => expect(folder.start).toHaveBeenCalledWith('file:///myapp/index.html'), 10_000)
  expect(local.get('installedAppVer')).toBe('1.0.1')
})

test.each(['broken', 'foreign'])('a %s package changes nothing', async as => {
  const folder = phoneWith('1.0.0')
  await publish(`ver=1.0.1&as=${as}`)
  expect(await receivedEvent()).toEqual({ update: false, error: langDoc.service.unableToConnectToServer })
  expect(folder.install).not.toHaveBeenCalled()
  expect(local.get('installedAppVer')).toBe('1.0.0')
})

test('the first start after an installation only moves the files', async () => {
  const folder = phoneWith('1.0.0')
  folder.moveIn.mockResolvedValue('file:///myapp/index.html')
  await publish('ver=1.0.1')
  void receivedEvent()
  await vi.waitFor(() => expect(folder.start).toHaveBeenCalled(), 10_000)
  expect(folder.install).not.toHaveBeenCalled()
})

test('`checkOnly` tells of newer code, of a version in the app store, or of none', async () => {
  const folder = phoneWith('1.0.0')
  await publish('ver=1.0.1')
  expect(await checkServerVer(true)).toEqual({ update: true, msg: langDoc.service.updateMsg })
  await publish('as=store')
  expect(await checkServerVer(true)).toEqual({ update: false, error: langDoc.service.updateFromAppStoreMsg })
  await publish('ver=1.0.0')
  expect(await checkServerVer(true)).toEqual({ update: false })
  expect(folder.start).not.toHaveBeenCalled()
})
