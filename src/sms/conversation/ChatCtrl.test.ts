/*
 * Drives `ChatCtrl` against the sample server while connections are cut, answers get lost and the
 * clock is moved, and checks what the user sees and what was really posted. `open` signs in and
 * loads the settings; `openAgain` adds another controller for the same user, as when they come
 * back or switch conversations. Unsent texts live in the shared `conversations()` and so outlast
 * `leave`. Clock, scopes and those texts are put back after each test, since the next one would
 * find them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { unsavedPlace } from '@/session/unsaved'
import { loadSettings, user } from '@/session/UserData'
import type { SampleName } from '@server/sample/person'
import { disconnect, loseAnswers, reconnect, requests, signInAs } from '@server/testing'
import { conversations, findWaiting, NEW_MESSAGE, newMessages } from '../conversations'
import type { SmsMessage } from '../records'
import { contacts, contactWith, deleteConversation, getContacts, noteOptOut, sendMessage } from '../smsServices'
import { ChatCtrl } from './ChatCtrl'
import { lookForUndelivered } from './history'

const helen = '+15550104410'
const scopes: EffectScope[] = []
const clock = Date.now

beforeEach(async () => {
  await setInitLang()
  await allTexts()
})
afterEach(() => {
  Date.now = clock
  scopes.splice(0).forEach(scope => scope.stop())
  conversations().splice(0)
})

async function open(contactUID: string, as: SampleName = 'member', theMessage?: string) {
  await signInAs(as)
  await loadSettings()
  return openAgain(contactUID, theMessage)
}

async function openAgain(contactUID: string, theMessage?: string) {
  const scope = effectScope()
  scopes.push(scope)
  const VM = scope.run(() => ChatCtrl(contactUID, theMessage))!
  await vi.waitFor(() => expect(VM.phase.value).toBe('ready'))
  // Pairs a text with its state: "kept" once it has a `smsuid`, until then its own status, such as
  // "sending" or "error".
  const last = (many: number) =>
    VM.messages.value.slice(-many).map(({ message, smsuid, status }) => [message, smsuid ? 'kept' : status])
  return { VM, last, leave: () => scope.stop() }
}

/** Taps a button of the popup, and answers what the popup says. */
async function answer(button: string) {
  // Waits for exactly one popup, so a second one at the same time fails the test. Title and body
  // come back as one string, which lets `toContain` look in both.
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  const [popup] = popups
  popup!.tap(popup!.buttons.find(({ text }) => text === button)!)
  return JSON.stringify([popup!.title, popup!.body])
}

const sent = () => requests.filter(request => request === 'POST /sendMessage').length
/**
 * Counts from the real clock, not from the last shift: `later(5000)` and then `later(10_000)` is
 * 10 seconds ahead, not 15. The sample contacts' answers depend on this clock, so a shift brings
 * them without waiting.
 */
const later = (milliseconds: number) => (Date.now = () => clock() + milliseconds)

test('an opened conversation counts as read, and has an answer as soon as the list', async () => {
  const { VM } = await open('+15550102277')
  const unread = () => contactWith('+15550102277')!.newMsgs
  expect(unread()).toBe(0)
  await VM.addMessage('Does nine suit you?')
  later(5000)
  // The list learns of the answer first and counts it as unread. The open conversation then
  // fetches it, which sets the count back to 0.
  await getContacts()
  expect(unread()).toBe(1)
  await vi.waitFor(() => expect(VM.messages.value.at(-1)!.incoming).toBe(true))
  expect(unread()).toBe(0)
})

test('a text is shown at once and once, and the answer comes after it', async () => {
  const { VM, last } = await open(helen)
  VM.conversation.value.text = 'Shall I bring the form?'
  // Not awaited yet: the text must stand there as "sending", and the field be empty, before the
  // server has answered.
  const done = VM.addMessage(VM.conversation.value.text)
  expect([last(1), VM.conversation.value.text]).toEqual([[['Shall I bring the form?', 'sending']], ''])
  // A second tap on the button finds the field empty. During and after the sending it must neither
  // post anything nor complain, hence no popup and a count of 1.
  void VM.addMessage('')
  await done
  await VM.addMessage('')
  expect(popups).toEqual([])
  expect(last(2)).toEqual([
    ['See you on Thursday, then.', 'kept'],
    ['Shall I bring the form?', 'kept'],
  ])
  expect([sent(), contacts.value![0]!.lastMsg]).toEqual([1, 'Shall I bring the form?'])

  later(10_000)
  await VM.addMessage('Thank you!')
  expect(last(3).map(([message]) => message)).toEqual(['Shall I bring the form?', 'Yes, gladly!', 'Thank you!'])
})

test('texts in quick succession go out in their order, each once', async () => {
  const { VM, last } = await open(helen)
  // "ok" stands there twice to show that equal texts aren't taken for one. "risk-free" is refused
  // in fourth place; "bye" behind it still goes, and the refused text returns to the field.
  const texts = ['Yes', 'ok', 'ok', 'risk-free', 'bye']
  const done = texts.map(text => VM.addMessage(text))
  expect(last(5)).toEqual(texts.map(text => [text, 'sending']))
  await answer('OK')
  await Promise.all(done)
  expect(last(4)).toEqual(['Yes', 'ok', 'ok', 'bye'].map(text => [text, 'kept']))
  expect(VM.conversation.value.text).toBe('risk-free')
  VM.conversation.value.text = ''

  // The first text of a conversation takes those behind it along.
  const anew = await openAgain(NEW_MESSAGE)
  anew.VM.recipient.typeRecipient('(555) 010-7781')
  await Promise.all(['Hello', 'Joanna'].map(text => anew.VM.addMessage(text)))
  expect(anew.last(3).filter((_, index) => index !== 1)).toEqual(['Hello', 'Joanna'].map(text => [text, 'kept']))
  expect(anew.VM.title.value).toBe('Joanna Silva')
})

test('a refused text is back in the field, or stays above it when there is another one by now', async () => {
  const { VM, last } = await open(helen)
  VM.conversation.value.text = 'This fund is risk-free'
  const done = VM.addMessage(VM.conversation.value.text)
  // The user types on before the refusal comes. The field is taken, so the refused text stays in
  // the conversation as "error" instead of overwriting "And".
  VM.conversation.value.text = 'And'
  expect(await answer('OK')).toContain('risk-free')
  await done
  expect([VM.conversation.value.text, last(1)]).toEqual(['And', [['This fund is risk-free', 'error']]])

  VM.conversation.value.text = ''
  const other = VM.addMessage('test:unreviewed')
  expect(await answer('OK')).toContain(langDoc.sms.compError)
  await other
  expect(VM.conversation.value.text).toBe('test:unreviewed')
})

test('a text that didn’t go out stays in its conversation, and is sent again without typing', async () => {
  const { VM, last, leave } = await open(helen)
  disconnect(path => path === '/sendMessage')
  await VM.addMessage('On my way')
  expect(last(1)).toEqual([['On my way', 'error']])
  leave()
  const other = await openAgain('+15550103320')
  expect(other.last(1)).toEqual([['See you on Tuesday!', 'kept']])

  reconnect()
  const again = await openAgain(helen)
  expect(again.last(1)).toEqual([['On my way', 'error']])
  // The retry replaces the failed entry: afterwards the text stands there once, right after the
  // older one.
  await again.VM.retry(again.VM.messages.value.at(-1)!)
  expect(again.last(2)).toEqual([
    ['See you on Thursday, then.', 'kept'],
    ['On my way', 'kept'],
  ])
})

const isSending = (path: string) => path === '/sendMessage'

test('a text whose answer gets lost isn’t shown as failed, and goes out once', async () => {
  const { VM, last, leave } = await open(helen)
  // The text reaches the server, but the answer doesn't reach the page. The page has to find the
  // text among the stored messages, or it would show an error and invite a second sending.
  loseAnswers(isSending)
  await VM.addMessage('On my way')
  expect(last(1)).toEqual([['On my way', 'kept']])

  // With the answer, the whole connection is lost. Nobody knows about the text until it is back.
  disconnect(path => path === '/getMessages' && sent() === 2)
  // With `sent() === 2`, the look at the messages fails for this second text too. Its fate is
  // unknown, so it stays "sending" rather than "error"; opening the conversation again settles it.
  void VM.addMessage('Nearly there')
  await vi.waitFor(() => expect(requests.slice(-2)).toEqual(['POST /sendMessage', 'POST /getMessages']))
  expect(last(1)).toEqual([['Nearly there', 'sending']])
  leave()
  reconnect()
  const again = await openAgain(helen)
  expect(again.last(2)).toEqual(['On my way', 'Nearly there'].map(text => [text, 'kept']))

  // The text takes so long that it counts as failed.
  disconnect(isSending)
  await again.VM.addMessage('Here')
  const late = again.VM.messages.value.at(-1)!
  expect(again.last(1)).toEqual([['Here', 'error']])
  reconnect()
  // Posts the same message past the controller, as if the failed request had arrived late. `retry`
  // has to notice that and show "Here" once.
  await sendMessage({ ...late, number: helen }, async () => false)
  await again.VM.retry(late)
  expect([again.last(2), sent()]).toEqual([['Nearly there', 'Here'].map(text => [text, 'kept']), 4])
})

test.each([-10, 10])('a text is recognised when the device’s clock is wrong by %i minutes', async minutes => {
  const { VM, last } = await open(helen)
  loseAnswers(isSending)
  // The clock is wrong just for the call and is restored right after it, so the text carries a
  // time ten minutes off from the server's.
  later(minutes * 60_000)
  const done = VM.addMessage('Shall I bring the form?')
  Date.now = clock
  await done
  expect(last(1)).toEqual([['Shall I bring the form?', 'kept']])
  later(10_000)
  await VM.addMessage('Thank you!')
  const words = VM.messages.value.slice(-4).map(({ message }) => message)
  // Sorted, because a text with a wrong time may stand before or after the answer; what counts is
  // that these three are there, none twice.
  expect(words.slice(1).sort()).toEqual(['Shall I bring the form?', 'Thank you!', 'Yes, gladly!'])
})

test('a new message that waits keeps its recipient, also after a refusal', async () => {
  const { VM, leave } = await open(NEW_MESSAGE)
  VM.recipient.typeRecipient('(555) 010-7781')
  const done = VM.addMessage('This fund is risk-free')
  expect(await answer('OK')).toContain('Joanna Silva')
  await done
  leave()
  // A new message opens empty although another one waits. The waiting one has a `number` of its
  // own to open it by, and counts as a draft, not as failed, since its text went back into the
  // field.
  const other = await openAgain(NEW_MESSAGE)
  expect([other.VM.recipient.to, other.VM.conversation.value.text]).toEqual(['', ''])
  const [waiting] = newMessages()
  expect([waiting!.name, findWaiting(waiting!)]).toEqual([
    'Joanna Silva',
    { text: 'This fund is risk-free', isFailed: false },
  ])
  const again = await openAgain(waiting!.number)
  expect([again.VM.recipient.to, again.VM.conversation.value.text]).toEqual(['Joanna Silva', 'This fund is risk-free'])
})

test('a first text whose answer gets lost begins its conversation once', async () => {
  const { VM, last, leave } = await open(NEW_MESSAGE)
  VM.recipient.typeRecipient('(555) 010-7781')
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  loseAnswers(isSending)
  // Neither the answer nor a look at the messages tells whether the text arrived, so it stays
  // "sending". The faked `setTimeout` then lets the test skip the waiting that follows.
  disconnect(path => path === '/getMessages' && sent() === 1)
  const done = VM.addMessage('Hello Joanna')
  await vi.waitFor(() => expect(sent()).toBe(1))
  expect(last(1)).toEqual([['Hello Joanna', 'sending']])
  leave()
  await vi.advanceTimersByTimeAsync(5000)
  await done
  vi.useRealTimers()

  reconnect()
  const again = await openAgain('+15550107781')
  expect([again.VM.isNew.value, again.VM.conversation.value.text]).toEqual([false, ''])
  expect(again.last(2)[0]).toEqual(['Hello Joanna', 'kept'])
})

test('an undelivered text shows as failed as soon as the provider knows it, and gets no answer', async () => {
  const { VM, last } = await open(helen)
  await VM.addMessage('test:undelivered?')
  expect(VM.messages.value.at(-1)!.status).toBe('sent')
  later(10_000)
  await VM.addMessage('Are you there?')
  // The two texts stand next to each other, so no answer to the undelivered one has come in
  // between.
  expect(VM.messages.value.slice(-2).map(({ status }) => status)).toEqual(['error', 'sent'])
  await VM.retry(VM.messages.value.at(-2)!)
  expect(last(1)).toEqual([['test:undelivered?', 'kept']])
})

test('the list shows what wasn’t sent until something newer is there', async () => {
  const { VM, leave } = await open(helen)
  await getContacts()
  const waiting = () => findWaiting(contactWith(helen)!)
  disconnect(path => path === '/sendMessage')
  await VM.addMessage('On my way')
  expect(waiting()).toEqual({ text: 'On my way', isFailed: true })
  reconnect()
  // A second later, so that the new text is clearly newer than the failed one, which then gives
  // way in the list.
  later(1000)
  await VM.addMessage('Does nine suit you?')
  expect(waiting()).toBeUndefined()

  VM.conversation.value.text = 'Or'
  expect(waiting()).toEqual({ text: 'Or', isFailed: false })
  leave()
  // By now the contact has answered, which is newer than the draft "Or", so the list no longer
  // shows the draft.
  later(10_000)
  await getContacts()
  expect(waiting()).toBeUndefined()
})

test('the list learns of an undelivered text when its conversation was left at once; answers stay unread', async () => {
  const [omar, marcus] = ['+15550103320', '+15550106083']
  const helens = await open(helen)
  const omars = await openAgain(omar)
  await helens.VM.addMessage('test:undelivered')
  await omars.VM.addMessage('Does nine suit you?')
  // Left before the failure is known, so no open conversation can notice it; `lookForUndelivered`
  // has to.
  helens.leave()
  omars.leave()
  // The user has sent this one in another window.
  const text = { uid: 'self', message: 'test:undelivered', number: marcus, name: '', incoming: false }
  await fetch('/sendMessage', { method: 'POST', body: JSON.stringify({ ...text, timeStamp: Date.now() }) })
  later(5000)
  await getContacts()
  await lookForUndelivered()
  expect([helen, marcus].map(number => findWaiting(contactWith(number)!)?.isFailed)).toEqual([true, true])
  // Looking for failures must not count as reading: Omar's answer is still unread after it.
  await getContacts()
  expect(contactWith(omar)!.newMsgs).toBe(1)
})

test('a contact who opted out is never texted', async () => {
  const known = await open('+15550105519')
  expect(known.VM.isBlocked.value).toBe(true)

  const typed = await openAgain(NEW_MESSAGE)
  typed.VM.recipient.typeRecipient('(555) 010-5519')
  const done = typed.VM.addMessage('Hello again')
  expect(await answer('OK')).toContain(langDoc.sms.optout_cmd)
  await done
  expect([sent(), typed.VM.conversation.value.text]).toEqual([0, 'Hello again'])
  typed.VM.conversation.value.text = ''

  // Helen opts out after the last poll.
  const helens = await openAgain(helen)
  await helens.VM.addMessage('test:stop')
  later(10_000)
  const late = helens.VM.addMessage('One more thing')
  await answer('OK')
  await late
  // The 1 is the text that made Helen opt out. "One more thing" wasn't posted, though the page
  // hadn't known of her opting out before.
  expect([sent(), helens.VM.isBlocked.value]).toEqual([1, true])
  helens.VM.conversation.value.text = ''

  // That still counts when the conversation is deleted: she isn't even asked again.
  await deleteConversation(helen)
  await getContacts()
  const anew = await openAgain(NEW_MESSAGE)
  await anew.VM.recipient.choose({ name: 'Helen', number: helen })
  expect([anew.VM.isBlocked.value, anew.VM.recipient.asksConsent]).toEqual([true, false])

  // After a reload, the page only learns it when the server refuses the question.
  noteOptOut(helen, false)
  expect([anew.VM.isBlocked.value, anew.VM.recipient.asksConsent]).toEqual([false, true])
  const question = anew.VM.addMessage(anew.VM.recipient.optIn!.message)
  expect(await answer('OK')).toContain(langDoc.sms.optout_cmd)
  await question
  expect([anew.VM.isBlocked.value, anew.VM.recipient.asksConsent]).toEqual([true, false])
  // The refused question leaves nothing behind: no conversation has begun, and the message list is
  // empty.
  expect([anew.VM.isNew.value, anew.VM.messages.value]).toEqual([true, []])
})

/** What the server has sent to a number. */
async function textsTo(contactId: string) {
  // Asks the server directly, so the result doesn't depend on what a controller shows. Incoming
  // and system messages are left out.
  const answer = await fetch('/getMessages', { method: 'POST', body: JSON.stringify({ contactId }) })
  const messages = (await answer.json()) as SmsMessage[]
  return messages.filter(({ incoming, sysMessageType }) => !incoming && !sysMessageType).map(({ message }) => message)
}

const joanna = '+15550107781'
const peter = '+15550107702'

async function write(number: string, text: string) {
  const written = await openAgain(NEW_MESSAGE)
  written.VM.recipient.typeRecipient(number)
  written.VM.conversation.value.text = text
  return { ...written, press: () => written.VM.addMessage(written.VM.conversation.value.text) }
}

test('each new message goes to its own recipient, also when the one before it is still on its way', async () => {
  await open(helen)
  // Slows the sample line, so that the first text is still under way when the second message is
  // written.
  await fetch('/sample/line?seconds=0.1')
  const first = await write('555 010 7781', 'Hello Joanna')
  const arrives = first.press()
  // The recipient is changed after the text has gone. "It’s me" must still follow "Hello Joanna"
  // to Joanna, as the conversation has begun with her.
  first.VM.recipient.typeRecipient(peter)
  void first.VM.addMessage('It’s me')
  first.leave()
  const second = await write('555 010 7702', 'Hello Peter')
  await arrives
  expect([second.VM.recipient.to, second.VM.conversation.value.text]).toEqual(['555 010 7702', 'Hello Peter'])
  await second.press()
  expect([await textsTo(joanna), await textsTo(peter)]).toEqual([['Hello Joanna', 'It’s me'], ['Hello Peter']])
  expect(newMessages()).toEqual([])
})

test('“Try Again” sends what was refused, to whom it was written', async () => {
  await open(helen)
  await fetch('/sample/line?seconds=0.1')
  const first = await write(joanna, 'test:refused')
  const refused = first.press()
  first.leave()
  const second = await write(peter, 'Hello Peter')
  expect(await answer('Try Again')).toContain('Joanna Silva')
  expect(await answer('Cancel')).toContain('Joanna Silva')
  await refused
  // The 2 are the first attempt and "Try Again". The second is refused too, and nothing of it gets
  // into Peter's message, which is the one on the screen.
  expect([sent(), second.VM.conversation.value.text]).toEqual([2, 'Hello Peter'])
  expect(newMessages().map(message => [message.name, findWaiting(message)!.text])).toEqual([
    [peter, 'Hello Peter'],
    ['Joanna Silva', 'test:refused'],
  ])
  expect([await textsTo(joanna), await textsTo(peter)]).toEqual([[], []])
})

test.each(['Europe/Paris', 'America/Chicago'])(
  'to a user in %s, a client has one conversation however their number is written, also after STOP',
  async timezone => {
    await open(helen)
    user.settings.profile!.timezone = timezone
    await (await write('+33 6 12 34 56 78', 'Hello')).press()
    // "06 12 34 56 78" names no country. It has to lead to the conversation begun with "+33 6 12
    // 34 56 78", also for the user in Chicago.
    await (await write('06 12 34 56 78', 'test:stop')).press()
    expect(await textsTo('+33612345678')).toEqual(['Hello', 'test:stop'])
    later(10_000)
    const again = await write('06 12 34 56 78', 'One more thing')
    const done = again.press()
    await answer('OK')
    await done
    expect([sent(), again.VM.conversation.value.text]).toEqual([2, 'One more thing'])
  },
)

test('the server knows the country of a chosen contact’s number', async () => {
  const { VM } = await open(NEW_MESSAGE)
  user.settings.profile!.timezone = 'Europe/Paris'
  // The contact's number has no country code, and the user's timezone points to France. It must
  // still become Joanna's "+1" number.
  await VM.recipient.choose({ name: 'Joanna Silva', number: '5550107781' })
  await VM.addMessage('Hello Joanna')
  expect([VM.contact.value.number, newMessages()]).toEqual([joanna, []])
})

test('a shared article goes when the user leaves it, unless they chose a contact for it', async () => {
  const { VM, leave } = await open(NEW_MESSAGE, 'member', 'Worth a read: s.example/1')
  expect(VM.conversation.value.text).toMatch(/1\s$/)
  leave()
  const helens = await openAgain(helen)
  expect([helens.VM.conversation.value.text, newMessages()]).toEqual(['', []])
  helens.VM.conversation.value.text = 'See you'

  const again = await openAgain(NEW_MESSAGE, 'Worth a read: s.example/2')
  // Helen's conversation has a draft. The article is added below it after an empty line and
  // doesn't replace it.
  await again.VM.recipient.choose({ name: 'Helen Brandt', number: helen })
  expect(again.VM.conversation.value.text).toBe('See you\n\nWorth a read: s.example/2\n')
  again.leave()
  expect((await openAgain(helen)).VM.conversation.value.text).toBe('See you')
})

test.each(['(555) 010-7719', '+1 555 010 7719'])(
  'a contact who has to agree first is recognised by %s',
  async number => {
    const { VM } = await open(NEW_MESSAGE)
    VM.recipient.typeRecipient(number)
    expect(VM.recipient.asksConsent).toBe(false)
    const done = VM.addMessage('Hello Amara')
    // Typing alone doesn't tell that this contact has to agree. The attempt to send finds out:
    // nothing is posted, `asksConsent` turns true and the text stays in the field.
    expect(await answer('OK')).toContain(langDoc.sms.first_optin_msg)
    await done
    expect([sent(), VM.recipient.asksConsent, VM.conversation.value.text]).toEqual([0, true, 'Hello Amara'])
  },
)

test('a new contact is asked first where the organisation wants that, and the text waits for the answer', async () => {
  const { VM, last } = await open(NEW_MESSAGE, 'listview', 'Worth a read: s.example/1')
  VM.recipient.typeRecipient('+1 (555) 123-4567')
  expect(VM.recipient.asksConsent).toBe(true)
  // Nothing is sent before the user agrees to the rules of texting.
  const early = VM.addMessage(VM.recipient.optIn!.message)
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  // Closing the popup is no consent, so `acknowledge` asks again on the next attempt.
  popups[0]!.close()
  await early
  expect(sent()).toBe(0)
  const done = VM.addMessage(VM.recipient.optIn!.message)
  await answer('Agree')
  await done
  // The question has begun the conversation, which stays blocked until the contact agrees; the
  // article waits in the field meanwhile.
  expect([VM.isNew.value, VM.isBlocked.value, VM.conversation.value.text]).toEqual([
    false,
    true,
    'Worth a read: s.example/1\n',
  ])
  expect(last(1)).toEqual([[VM.recipient.optIn!.message, 'kept']])
  later(10_000)
  const agreed = await openAgain('+15551234567')
  expect([agreed.VM.isNew.value, agreed.VM.isBlocked.value]).toEqual([false, false])
})

test('on a slow line, a contact’s consent comes with the question', async () => {
  const { VM } = await open(NEW_MESSAGE)
  await VM.recipient.choose({ name: 'Amara Osei', number: '5550107719', optedOut: true })
  // Cuts nothing off, as it returns false. It serves as a hook: when the page asks for the
  // conversations, the clock jumps ten seconds, so the consent is already there in the same
  // answer.
  disconnect(path => {
    if (path === '/getSMSConversations') later(10_000)
    return false
  })
  await VM.addMessage(VM.recipient.optIn!.message)
  await vi.waitFor(() => expect(VM.messages.value).toHaveLength(2))
  expect([VM.isNew.value, VM.isBlocked.value]).toEqual([false, false])
})

test('a found contact replaces the typed text; if there is a conversation with them, it opens', async () => {
  const { VM, last } = await open(NEW_MESSAGE)
  VM.recipient.typeRecipient('555')
  await VM.recipient.choose({ name: 'Joanna Silva', number: '5550107781', optedOut: false })
  expect([VM.recipient.to, VM.recipient.asksConsent]).toEqual(['Joanna Silva', false])
  await VM.recipient.choose({ name: 'Amara Osei', number: '5550107719', optedOut: true })
  expect(VM.recipient.asksConsent).toBe(true)
  VM.conversation.value.text = 'Hello'
  // "5550104410" is Helen's number without the country code. Her conversation opens, and the text
  // typed so far moves along.
  await VM.recipient.choose({ name: 'Helen Brandt', number: '5550104410', optedOut: false })
  expect([VM.isNew.value, last(1), VM.conversation.value.text]).toEqual([
    false,
    [['See you on Thursday, then.', 'kept']],
    'Hello',
  ])
})

// Two rows lie just past a limit: 16 digits, where an international number has at most 15, and
// 1,601 characters, where 1,600 may be sent.
test.each([
  ['', 'Hello', 'Missing contact information'],
  ['Bob', 'Hello', 'Invalid phone number'],
  ['555.123.4567', 'Hello', 'Invalid formatting'],
  ['1234567890123456', 'Hello', 'Invalid formatting'],
  ['()', 'Hello', 'Invalid formatting'],
  ['+1 (555) 123-4567', ' ', 'Message field empty'],
  ['+1 (555) 123-4567', 'x'.repeat(1601), 'up to 1,600 characters, and this one has 1,601'],
])('to "%s", "%.9s" isn’t sent', async (to, text, title) => {
  const { VM } = await open(NEW_MESSAGE)
  VM.recipient.typeRecipient(to)
  const done = VM.addMessage(text)
  expect(await answer('OK')).toContain(title)
  await done
  expect(sent()).toBe(0)
})

test('a deleted message goes at once, and comes back when the server still has it', async () => {
  const { VM, last } = await open(helen)
  const message = VM.messages.value.at(-1)!
  async function remove() {
    const done = VM.handleDeleteMessage(VM.messages.value.at(-1)!)
    await answer('Yes')
    await done
  }
  disconnect()
  await remove()
  expect(last(1)).toEqual([[message.message, 'kept']])
  reconnect()
  await remove()
  expect(last(1)).toEqual([['It takes three minutes to read.', 'kept']])
  const many = VM.messages.value.length
  // The server has deleted the message though the page gets no answer. The page must not put it
  // back, so one fewer remains.
  loseAnswers(path => path === '/deleteSMSMessage')
  await remove()
  expect(VM.messages.value).toHaveLength(many - 1)
})

test('what an earlier version has kept without the whole number waits in a new message', async () => {
  await signInAs('french')
  await loadSettings()
  // The key is a number without its country code. The text survives, but with an empty number and
  // the general name of a new message, so the recipient has to be entered again.
  unsavedPlace('texts').write({ 5550102277: { text: 'Does nine suit you?', outbox: [] } })
  expect(conversations()).toMatchObject([{ text: 'Does nine suit you?', contact: { number: '' } }])
  expect(newMessages()).toMatchObject([{ name: langDoc.sms.newMessage }])
})
