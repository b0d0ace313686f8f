/*
 * Runs the comment generator against the test server, from choosing a style to written offers. The
 * cases follow its state through success, restarts, a lost connection and a link without comments.
 * Saved preferences and the set of links without comments live outside a generator, so a second
 * one sees what the first has stored.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { getArticles } from '@/articles/content/Articles'
import type { CardItem } from '@/articles/types/CardItem'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { loadSettings, user } from '@/session/UserData'
import { disconnect, reconnect, requests, signInAs } from '@server/testing'
import { GeneratorCtrl } from './GeneratorCtrl'

let article: CardItem

beforeEach(async () => {
  await signInAs('member')
  await loadSettings()
  await setInitLang()
  await allTexts()
  article = (await getArticles('s-prof'))!.articles[0]!
})

/**
 * Each generator gets its own copy of the card, so fields it sets don't reach the next one.
 */
const open = (more: Partial<CardItem> = {}) => GeneratorCtrl(ref({ ...article, ...more }))

test('the user chooses once how comments should sound; the next ones are written at once', async () => {
  const VM = open()
  VM.start(VM.hasPreference.value)
  expect(VM.state.value).toBe('choosing')
  VM.preference.value.hashtag = 'little'
  VM.keepsPreference.value = true
  await VM.write()
  expect(VM.state.value).toBe('written')
  expect(VM.offers.value[0]).toMatchObject({ text: expect.stringMatching(/#\w+$/), more: { aiGenComment: true } })
  // write() doesn't wait for the preference to be saved, so the test has to poll.
  await vi.waitFor(() => expect(user.settings.aiCommentPref?.hashtag).toBe('little'))

  const first = VM.offers.value[0]
  await VM.writeOthers()
  expect(VM.offers.value[0]).not.toBe(first)
  // Asking for others scores the first offer 0, which sends the one feedback request.
  expect(requests.filter(request => request.endsWith('Feedback'))).toHaveLength(1)

  const later = open()
  later.start(later.hasPreference.value)
  // The state changes before the first await inside the request, so it can be read right after
  // start().
  expect(later.state.value).toBe('writing')
  await vi.waitFor(() => expect(later.offers.value).not.toHaveLength(0))
})

test('comments that are being written are kept, or dropped when the user wants to choose again', async () => {
  const VM = open()
  const written = VM.write()
  // Starting at once while writing returns early, so the running request keeps its number and its
  // answer counts.
  VM.start(true)
  await written
  expect(VM.offers.value).not.toHaveLength(0)

  const dropped = VM.write()
  // Choosing again raises the request number; the answer then carries an older one and is ignored.
  VM.start(false)
  await dropped
  expect([VM.state.value, VM.offers.value.length]).toEqual(['choosing', 0])
})

test('after a lost connection, the user can try again; when the service has no comment, the button goes', async () => {
  const VM = open()
  disconnect()
  await VM.write()
  // No answer puts back the state from before the request and doesn't mark the link, so another
  // try stays possible.
  expect([VM.state.value, VM.hasNoComments.value]).toEqual(['choosing', false])
  reconnect()

  const unknown = open({ Link: 'https://nowhere.example' })
  // Not awaited, because write() itself waits for the alert that this test looks for.
  void unknown.write()
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  expect(unknown.hasNoComments.value).toBe(true)
  expect(VM.hasNoComments.value).toBe(false)
})
