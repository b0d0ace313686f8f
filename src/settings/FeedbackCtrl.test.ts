/*
 * Sends feedback through the real form logic to the test server and reads the result from its
 * sample mailbox. Each visit to the page is imitated by an effect scope, and stopping that scope
 * stands for leaving the page. This lets the tests check whether unsent text survives until the
 * next visit.
 */
import { afterEach, expect, test } from 'vitest'
import { effectScope } from 'vue'
import { loadSettings, user } from '@/session/UserData'
import type { SampleName } from '@server/sample/person'
import { disconnect, replaceAnswer, reconnect, requests, signInAs } from '@server/testing'
import { FeedbackCtrl } from './FeedbackCtrl'

/**
 * Ends the current visit; before the first one there is nothing to end.
 */
let leave = () => {}
afterEach(() => leave())

function visit() {
  leave()
  const scope = effectScope()
  leave = () => scope.stop()
  return scope.run(FeedbackCtrl)!
}

async function open(name: SampleName) {
  // The old visit ends before the user changes, so its watchers don't see the next user's data.
  leave()
  await signInAs(name)
  await loadSettings()
  return visit()
}

/**
 * Reading the text of the parsed page undoes one level of escaping. The entities still seen in the
 * expectations are therefore those the form put in.
 */
const mailbox = async () =>
  new DOMParser().parseFromString(await (await fetch('/sample/mail')).text(), 'text/html').body.textContent

test('feedback arrives as typed, at every address that the organisation names', async () => {
  const VM = await open('member')
  // The spaces around the addresses are part of the test: they have to be trimmed after splitting
  // at the semicolon.
  user.settings.entTools!.feedbackTo = ' ann@a.example; bo@b.example '
  VM.response.value = 'One <b> & "two"\r\nlines'
  await VM.submitFeedback()
  expect(VM.isSent.value).toBe(true)
  expect(await mailbox()).toContain(
    'Feedback to ann@a.example and bo@b.example: "One &lt;b&gt; &amp; ""two""<br />lines"',
  )

  const consumer = await open('consumer')
  consumer.response.value = 'Hello'
  await consumer.submitFeedback()
  expect(await mailbox()).toContain('Feedback to feedback@amplisto.example: "Hello"')
})

test('feedback that isn’t sent shows an error and is still there on the next visit', async () => {
  const VM = await open('member')
  for (const [text, problem] of [
    [' ', 'empty'],
    ['x'.repeat(2001), 'tooLong'],
  ]) {
    VM.response.value = text!
    await VM.submitFeedback()
    expect([VM.problem.value, requests.includes('POST /sendFeedbackEmail')]).toEqual([problem, false])
  }

  VM.response.value = 'Hello'
  // Two ways to fail: no connection, and an answer that arrives but says the feedback wasn't
  // accepted.
  for (const fail of [disconnect, () => replaceAnswer('/sendFeedbackEmail', '{"valid":false}')]) {
    fail()
    await VM.submitFeedback()
    expect([VM.isSent.value, VM.problem.value]).toEqual([false, 'failed'])
    reconnect()
  }
  expect(visit().response.value).toBe('Hello')
  // Unsent text belongs to the user who wrote it, so another user starts with an empty field.
  expect((await open('consumer')).response.value).toBe('')
})
