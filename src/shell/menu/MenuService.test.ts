/*
 * Checks which entries the header, the side panel and the tab bar offer to users with different
 * rights. Each case puts a record into the shared `user` and `root` through `actAs`, then reads
 * the name lists that the menu service derives from them. The expected strings are joined lists,
 * so they also fix the order of the entries.
 */
import { beforeAll, expect, test } from 'vitest'
import { root } from '@/session/root'
import type { EntTools } from '@/session/types/EntTools'
import type { UserSettings } from '@/session/types/UserSettings'
import { emptyState } from '@/session/user/state'
import { setSettings, user } from '@/session/UserData'
import { samplePeople } from '@server/sample/people'
import type { SampleName } from '@server/sample/person'
import { startEmptyRouter } from '../testing'
import { headerEntries, panelEntries, tabBar } from './MenuService'

beforeAll(() => void startEmptyRouter())

function actAs(record: UserSettings) {
  // The cases share one `user` object, so what the former case left there has to go first.
  Object.assign(user, emptyState())
  setSettings(record)
  root.enterprise = !!record.entTools
}

// `leads` and `prospects` exclude each other through `showLeads`, so a person sees one of them at
// most.
test('the header and the side panel of the sample people', () => {
  const names: SampleName[] = ['member', 'consumer', 'owner', 'delegate', 'smsonly']
  const menus = names.map(name => {
    actAs(samplePeople().get(name)!.settings)
    return `${name}: ${headerEntries().join(' ')} / ${panelEntries().join(' ')}`
  })
  expect(menus).toEqual([
    'member: notifications search schedule / home text email leads engage reports settings help logout',
    'consumer: notifications search schedule / home prospects engage reports settings help logout',
    'owner: notifications search schedule / home text email delegation leads engage reports settings help logout',
    'delegate: notifications search schedule / home text email delegation leads engage reports settings help logout',
    'smsonly: notifications / text email leads engage settings help logout',
  ])
})

const all: Partial<EntTools> = {
  smsEnabled: true,
  allowECommunication: true,
  allowDelegation: true,
  allowDel: true,
  allowOffers: true,
  adminDelegate: {},
}

// Beside "reports", a bar has room for three entries, or for two once there are more than three
// candidates. Publishing only gives home, settings and help, which all fit. In the last case
// settings, help and prospects would fit too, but the right to compose counts as a fourth, so
// prospects moves to More.
test.each<[string, Partial<UserSettings>, Partial<EntTools>, tabs: string, more: string]>([
  ['may publish and compose', { publish: true }, {}, 'home reports compose settings', 'help'],
  ['may publish only', { publish: true }, { compose: false }, 'home reports settings help', ''],
  [
    'may do everything',
    { publish: true, engage: true },
    all,
    'home reports compose text',
    'email delegation settings help leads engage ostrel',
  ],
  [
    'may text and e-mail',
    {},
    { compose: false, smsEnabled: true, allowECommunication: true },
    'text reports email settings',
    'help',
  ],
  ['may text only', {}, { smsEnabled: true }, '', ''],
  [
    'may compose but not publish, and has leads',
    { prospect: true },
    { allowEmail: true },
    'reports settings help',
    'prospects',
  ],
])('tabs of a user who %s', (_, record, tools, tabs, more) => {
  actAs({ socialNetworks: { LinkedIn: { share: true } }, ...record, entTools: { cid: '', client: '', ...tools } })
  expect([tabBar().tabs.join(' '), tabBar().more.join(' ')]).toEqual([tabs, more])
})
