/*
 * Checks what becomes of chosen targets when the accounts behind them change. Both tests load the
 * sample member into the shared `user` and then alter those settings in place, so each has to load
 * them before its own change. The first reads the result of `chosenAccounts`, the second what a
 * mounted `AccountPicker` emits.
 */
import { expect, test } from 'vitest'
import { computed, createApp, h, nextTick } from 'vue'
import { allTexts, setInitLang } from '@/session/LangService'
import type { SocialNetworks } from '@/session/types/NetworkAccount'
import { setSettings, user } from '@/session/UserData'
import { samplePeople } from '@server/sample/people'
import { accountsFor, chosenAccounts } from './accounts'
import AccountPicker from './AccountPicker.vue'

/**
 * A network alone stands for its profile; with `|||` and an id it stands for a page or further
 * account.
 */
const planned = {
  socialNetworks: { LinkedIn: true, 'LinkedIn|||20114': true, 'Facebook|||30917': true, 'Twitter|||50226': true },
}

// After the removal both texts are "LinkedIn missing": the new entry has neither a handle nor
// accounts, so only the network's name is left for the profile and the page.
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
  // Sorted, because `chosenAccounts` puts lost accounts after the offered ones.
  expect(on('LinkedIn').sort()).toEqual(onLinkedIn)
  // The changes touch LinkedIn only, so these two stay the same in each case.
  expect([...on('Facebook'), ...on('Twitter')]).toEqual(['Northlight Lyon compliance', '@northlight_help expired'])
})

test('once another page has removed the first X account, the next one isn’t chosen in its place', async () => {
  await allTexts()
  setSettings(samplePeople().get('member')!.settings)
  const accounts = computed(() => accountsFor({ sharingPermissions: { social: true } }))
  const toggled: string[] = []
  const app = createApp(() =>
    h(AccountPicker, {
      accounts: accounts.value,
      chosen: { LinkedIn: true, Twitter: true },
      // Only records the call; `chosen` stays as it is.
      onToggle: ({ account }) => toggled.push(account.name),
    }),
  )
  app.mount(document.createElement('main'))
  const { Twitter } = user.settings.socialNetworks!
  // The second account's fields overwrite the first's, so the target `Twitter` remains but now
  // names another account.
  Object.assign(Twitter!, Twitter!.accounts!['50226'], { accounts: {} })
  // Vue updates the picker asynchronously, after the change to the settings.
  await nextTick()
  expect(toggled).toEqual(['@northlight_help'])
  app.unmount()
})
