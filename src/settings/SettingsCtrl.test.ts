/*
 * Checks which entries the settings page lists for different sample users, given the routes,
 * rights and flags in force. Each check puts one user's settings in place, builds the list and
 * compares its texts in order.
 */
import { beforeAll, expect, test } from 'vitest'
import { allTexts, setInitLang } from '@/session/LangService'
import { root } from '@/session/root'
import { routerWith } from '@/session/testing'
import { setSettings, showFeedback } from '@/session/UserData'
import { samplePeople } from '@server/sample/people'
import type { SampleName } from '@server/sample/person'
import { SettingsCtrl } from './SettingsCtrl'

/**
 * The first three routes carry no permission of their own. Feedback alone is tied to a right, as a
 * function that is asked each time.
 */
const router = routerWith('main.settings.account', 'main.settings.notifications', 'main.settings.adv', {
  name: 'main.feedback',
  path: '/feedback',
  component: {},
  meta: { permission: showFeedback },
})

beforeAll(async () => {
  await setInitLang()
  await allTexts()
})

function entriesOf(name: SampleName, allowFeedback = true) {
  const { settings } = samplePeople().get(name)!
  // A user without organisation tools has no such flag, so the argument changes nothing for them.
  if (settings.entTools) settings.entTools.allowFeedback = allowFeedback
  setSettings(settings)
  root.enterprise = !!settings.entTools
  return SettingsCtrl().entries.value.map(({ text }) => text)
}

test('the settings list only what the user may open', () => {
  const everything = [
    'Account',
    'Communication preferences',
    'Advanced',
    'Configure content view',
    'Feedback',
    'Logout',
  ]
  expect(entriesOf('member')).toEqual(everything)
  expect(entriesOf('consumer')).toEqual(everything)
  // This user loses the two entries that need publishing rights, and Feedback through the flag.
  expect(entriesOf('smsonly', false)).toEqual(['Account', 'Advanced', 'Logout'])

  // Closes the account page on the shared router for good, so checks that expect it have to come
  // earlier.
  router.getRoutes().find(({ name }) => name === 'main.settings.account')!.meta.permission = () => false
  root.isFrame = true
  expect(entriesOf('member', false)).toEqual(['Communication preferences', 'Advanced', 'Configure content view'])
  // root is shared between tests, so the flag is put back.
  root.isFrame = false
})
