import { beforeAll, expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { samplePeople, type SampleName } from '@server/sample/people'
import { roads } from '@/feed/roads'
import { allTexts, setInitLang } from '@/session/LangService'
import { useRouterOf } from '@/session/navigation'
import { root } from '@/session/root'
import { setInitSettings, showFeedback, user } from '@/session/UserData'
import { SettingsCtrl } from './SettingsCtrl'

const router = createRouter({
  history: createMemoryHistory(),
  routes: ['account', 'notifications', 'adv', 'feedback'].map(name => ({
    name: name === 'feedback' ? 'main.feedback' : `main.settings.${name}`,
    path: `/${name}`,
    component: {},
    meta: name === 'feedback' ? { permission: showFeedback } : {},
  })),
})

beforeAll(async () => {
  useRouterOf(router)
  await setInitLang()
  await allTexts()
})

function entriesOf(name: SampleName, allowFeedback = true) {
  const { settings } = samplePeople().get(name)!
  if (settings.entTools) settings.entTools.allowFeedback = allowFeedback
  Object.assign(user, { mainAccLoaded: false })
  setInitSettings(settings)
  root.enterprise = !!settings.entTools
  return SettingsCtrl().entries.value.map(({ text }) => text)
}

test('the settings lead where the person may go, and only to what there is', () => {
  roads.streamConfig = () => {}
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
  expect(entriesOf('smsonly', false)).toEqual(['Account', 'Advanced', 'Logout'])

  delete roads.streamConfig
  router.getRoutes().find(({ name }) => name === 'main.settings.account')!.meta.toCome = true
  root.isFrame = true
  expect(entriesOf('member', false)).toEqual(['Communication preferences', 'Advanced'])
  root.isFrame = false
})
