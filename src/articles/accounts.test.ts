import { expect, test } from 'vitest'
import { setInitLang } from '@/session/LangService'
import type { SocialNetworks } from '@/session/types/NetworkAccount'
import { setSettings, user } from '@/session/UserData'
import { samplePeople } from '@server/sample/people'
import { chosenAccounts } from './accounts'

const planned = {
  socialNetworks: { LinkedIn: true, 'LinkedIn|||20114': true, 'Facebook|||30917': true, 'Twitter|||50226': true },
}

test.each<[string, change: (networks: SocialNetworks) => void, expected: string[]]>([
  ['all accounts', () => {}, ['Maya Lindgren', 'Northlight Advisory']],
  [
    'a renewal without a page',
    networks => (networks.LinkedIn!.accounts!['20114']!.visible = false),
    ['Maya Lindgren', 'Northlight Advisory missing'],
  ],
  [
    'an expired connection',
    networks => (networks.LinkedIn!.valid = false),
    ['Maya Lindgren expired', 'Northlight Advisory expired'],
  ],
  [
    'the removal of a network',
    networks => (networks.LinkedIn = { valid: null, share: true }),
    ['LinkedIn missing', 'LinkedIn missing'],
  ],
])('after %s, a planned post names the accounts that it can’t go to', async (_, change, onLinkedIn) => {
  await setInitLang()
  setSettings(samplePeople().get('member')!.settings)
  change(user.settings.socialNetworks!)
  const chosen = chosenAccounts(planned).map(({ account, target, trouble }) => ({
    target,
    text: [account.name, trouble].filter(Boolean).join(' '),
  }))
  const on = (network: string) => chosen.filter(({ target }) => target.startsWith(network)).map(({ text }) => text)
  expect(on('LinkedIn').sort()).toEqual(onLinkedIn)
  expect([...on('Facebook'), ...on('Twitter')]).toEqual(['Northlight Lyon compliance', '@northlight_help expired'])
})
