/*
 * Runs the compose controller for a signed-in member and checks which post it begins with and what
 * it says once that post is saved. Each test calls `ComposeCtrl` in an effect scope and waits for
 * `editing`, which stays undefined until the controller has dealt with an unfinished post. The
 * cases differ in state that outlives a controller: `root.urlIntent`, the words kept under
 * `keptAs`, and a save still in progress.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { routerWith } from '@/session/testing'
import { unsavedPlace } from '@/session/unsaved'
import { loadSettings, user } from '@/session/UserData'
import { keepShare } from '@/shares/lists'
import { startEditing } from '@/sharetools/onPage'
import { useLink } from '@/sharetools/media/link/useLink'
import { saveShare } from '@/sharetools/saving/saveShare'
import { ShareToolsCtrl } from '@/sharetools/tools/ShareToolsCtrl'
import { signInAs } from '@server/testing'
import { ComposeCtrl } from './ComposeCtrl'

beforeEach(async () => {
  // `root` is shared by the tests, and some leave a link in it, which would send the next
  // controller down the path for links.
  root.urlIntent = null
  routerWith('main.compose')
  await signInAs('member')
  await setInitLang()
  await allTexts()
  await loadSettings()
})

test('posts that may not go to networks start as an e-mail, without any account', async () => {
  // Set before the controller runs, as it works out the permissions of a blank post once, when it
  // is called.
  user.settings.entTools!.composePermissions = { social: false, email: true, sms: true }
  const scope = effectScope()
  const VM = scope.run(ComposeCtrl)!
  await vi.waitFor(() => expect(VM.editing.value).toMatchObject({ tab: 'email', share: { socialNetworks: {} } }))
  scope.stop()
})

test('the heading of a saved post follows it when its time comes', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setInterval'] })
  const scope = effectScope()
  const { editing, outcome } = scope.run(ComposeCtrl)!
  await vi.waitFor(() => expect(editing.value).toBeDefined())
  const postTime = new Date(Date.now() + 60_000).toISOString()
  const saved = { auid: '1', sURL: 'a', shared: true, compliantShareNow: true, compliant: 1 as const, postTime }
  // Kept before `saved` is set, because `post` finds the share by its `sURL`, here "a".
  keepShare(saved)
  editing.value!.saved = saved
  const { controller, tips } = langDoc
  expect(outcome.value).toBe(tips.shareSoon)
  // The post is due after 60 seconds, so 80 put it in the past; `outcome` then tests `isOut`
  // before `compliantShareNow`.
  vi.advanceTimersByTime(80_000)
  expect(outcome.value).toBe(controller.postSent)
  scope.stop()
  vi.useRealTimers()
})

test.each([
  ['is kept', false, null],
  ['is dropped', true, 'https://a.example'],
])('when a link opens the page, an unfinished post %s, as the user chooses', async (_, startsNew, link) => {
  const { keptAs } = startEditing({ auid: '1' }, { list: 'compose' })
  const place = unsavedPlace(keptAs)
  place.write({ share: { comment: 'An hour of work.' }, files: 1 })
  root.urlIntent = 'https://a.example'
  const scope = effectScope()
  const VM = scope.run(ComposeCtrl)!
  expect(VM.editing.value).toBeUndefined()
  // The question is already open here: with no save to wait for, the controller runs up to it
  // without a pause.
  popups[0]!.close(startsNew)
  await vi.waitFor(() => expect(VM.editing.value).toBeDefined())
  expect([root.urlIntent, !!place.read()]).toEqual([link, !startsNew])
  scope.stop()
})

test('a post that is still being saved when the user comes back isn’t offered as unsent', async () => {
  const first = effectScope()
  const { editing } = first.run(ComposeCtrl)!
  await vi.waitFor(() => expect(editing.value).toBeDefined())
  const { actions } = first.run(() => ShareToolsCtrl(editing.value!, () => {}))!
  Object.assign(editing.value!, { typedLink: 'news.example/x' }).share.comment = 'Only once'
  first.run(() => useLink(editing.value!))
  // Not awaited, so that the scope stops while the save is under way, as when the user leaves the
  // page.
  const saving = actions.value.find(({ isMain }) => isMain)!.act()
  first.stop()
  // Meanwhile the user shares something else.
  void saveShare(startEditing({ auid: '2' }, { list: 'feed' }), 'date')
  const scope = effectScope()
  const VM = scope.run(ComposeCtrl)!
  await saving
  await vi.waitFor(() => expect(VM.post.value).toMatchObject({ comment: 'Only once', Title: 'X' }))
  scope.stop()
})

test('a link that opens the page waits for the post that is still being saved, and doesn’t get into it', async () => {
  const scope = effectScope()
  const { editing } = scope.run(ComposeCtrl)!
  await vi.waitFor(() => expect(editing.value).toBeDefined())
  editing.value!.share.comment = 'Former'
  const saving = saveShare(editing.value!, 'now')
  // Set only now, so that the first controller starts without a link and only the second has to
  // wait for the save.
  root.urlIntent = 'https://b.example'
  const next = scope.run(ComposeCtrl)!
  await saving
  await vi.waitFor(() => expect(next.editing.value).toBeDefined())
  expect([next.editing.value!.share.comment, popups.length]).toEqual([undefined, 0])
  scope.stop()
})

test('a link replaces a post that holds nothing but the link before it', async () => {
  const place = unsavedPlace(startEditing({ auid: '1' }, { list: 'compose' }).keptAs)
  // A link with its title and no pictures doesn't count as written, so the controller forgets it
  // without asking.
  place.write({ share: { Link: 'https://a.example', Title: 'A', Images: [] }, files: 1 })
  root.urlIntent = 'https://b.example'
  const scope = effectScope()
  const VM = scope.run(ComposeCtrl)!
  await vi.waitFor(() => expect(VM.editing.value).toBeDefined())
  expect([popups.length, root.urlIntent, place.read()]).toEqual([0, 'https://b.example', undefined])
  scope.stop()
})
