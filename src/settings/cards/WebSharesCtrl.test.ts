/*
 * Checks that the web share switch touches just its own entry among the extra networks, and that
 * links and widget code carry an e-mail address full of special characters unharmed. An account is
 * signed in and its settings are loaded before the controller is made.
 */
import { expect, test } from 'vitest'
import { loadSettings, updateSettings, user } from '@/session/UserData'
import type { SampleName } from '@server/sample/person'
import { signInAs } from '@server/testing'
import { WebSharesCtrl } from './WebSharesCtrl'

const open = async (name: SampleName) => {
  await signInAs(name)
  await loadSettings()
  return WebSharesCtrl()
}

test('switching the web shares on and off keeps the other extra networks', async () => {
  const VM = await open('newconsumer')
  const pages = async () => Object.keys((await loadSettings())!.socialNetworks!.extraNetworks ?? {})
  const choose = (on: boolean) => {
    // Assigning gives no promise to wait for, so the settings loaded next must already hold the
    // change.
    VM.webShares.value = on
    return pages()
  }
  expect(VM.webShares.value).toBe(false)
  expect(await choose(true)).toEqual(['webShare'])
  await updateSettings('updateWebShareIcons', ({ socialNetworks }) => {
    const { webShare } = socialNetworks!.extraNetworks!
    // A second network gives switching off something to keep; with webShare alone, extraNetworks
    // would be deleted as a whole.
    socialNetworks!.extraNetworks = { team: { ...webShare!, network: 'team' }, webShare: webShare! }
  })
  expect(await choose(false)).toEqual(['team'])
  expect(user.settings.socialNetworks!.extraNetworks).toHaveProperty('team')
})

test('special characters in the e-mail address are escaped for links and the widget', async () => {
  const VM = await open('consumer')
  user.settings.profile!.email = 'a+b&c"</script>@mail.example'
  const encoded = 'a%2Bb%26c%22%3C%2Fscript%3E%40mail.example'
  expect(VM.getWebShareLink.value).toBe(`http://localhost:4000/websiteShares?email=${encoded}&rss=true`)
  VM.webShareVType.value = 'json'
  expect(VM.getWebShareLink.value).toBe(`http://localhost:4000/websiteShares?email=${encoded}`)

  VM.webShareVType.value = 'embed'
  const page = new DOMParser().parseFromString(VM.getWebShareLink.value, 'text/html')
  const [account, widget] = page.querySelectorAll('script')
  // Running the script shows which value a page would really get.
  expect(new Function(`${account!.textContent}; return tlvAcc`)()).toBe(user.settings.profile!.email)
  // The body has no text but that of the first script. Had the address ended that element early,
  // its remainder would appear here too.
  expect([page.body.textContent, widget!.src]).toEqual([
    account!.textContent,
    'http://localhost:4000/webShare/widget.js',
  ])
})
