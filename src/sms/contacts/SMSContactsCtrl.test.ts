/*
 * Runs the conversation list against the sample server and a real router: how the search outlives
 * navigation, and how deleting reacts when the server's state has moved on. The second test uses
 * one controller throughout, and its steps build on each other.
 */
import { afterAll, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { createRouter, createWebHistory } from 'vue-router'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { go, setRouter } from '@/session/navigation'
import { popups } from '@/session/popups'
import { loadSettings } from '@/session/UserData'
import { signInAs } from '@server/testing'
import { contacts, contactWith, getContacts } from '../smsServices'
import { SMSContactsCtrl } from './SMSContactsCtrl'

const number = '+15550104410'
/**
 * The controller's watchers belong to this scope and end with it.
 */
const scope = effectScope()
afterAll(() => scope.stop())

const post = (path: string, body: object) => fetch(path, { method: 'POST', body: JSON.stringify(body) })

async function press(text: string) {
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  const [popup] = popups
  popup!.tap(popup!.buttons.find(button => button.text === text)!)
  return popup!.body
}

test('"back" restores the search, a new visit doesn’t', async () => {
  const routes = ['texts', 'elsewhere'].map(name => ({ name, path: `/${name}`, component: {} }))
  const router = createRouter({ history: createWebHistory('#!'), routes })
  setRouter(router)
  // Running the controller again stands for the list being shown anew; it reads the search from
  // where the navigation keeps it.
  const search = () => scope.run(SMSContactsCtrl)!.searchContactText
  await go('texts')
  search().value = 'Helen'
  await go('elsewhere')
  router.back()
  await vi.waitFor(() => expect(router.currentRoute.value.name).toBe('texts'))
  expect(search().value).toBe('Helen')
  await go('texts', {}, true)
  expect(search().value).toBe('')
})

test('a conversation is deleted as the user sees it: not with a new message, and not twice', async () => {
  await signInAs('member')
  await setInitLang()
  await allTexts()
  await loadSettings()
  await getContacts()
  const VM = scope.run(SMSContactsCtrl)!
  const remove = async () => {
    const done = VM.handleDeleteConversation(contactWith(number)!)
    await press('Yes')
    return done
  }
  const many = contacts.value!.length

  // Posted past the page, so its list still has the older `lastMsgTime` and the first deletion is
  // refused.
  const text = { uid: 'self', message: 'Hello', number, name: '', incoming: false, timeStamp: Date.now() }
  await post('/sendMessage', text)
  await remove()
  expect(await press('OK')).toBe(langDoc.sms.deleteConversation.changed)
  expect(contactWith(number)!.lastMsg).toBe('Hello')
  // The refusal has brought the list up to date, so the same deletion now goes through.
  await remove()
  expect([popups.length, contacts.value!.length]).toEqual([0, many - 1])

  const [other] = contacts.value!
  // Deleted behind the page's back: the server no longer lists it, and the page drops the row too,
  // which makes two fewer than `many`.
  await post('/deleteConversation', { contactNumber: other!.number })
  const done = VM.handleDeleteConversation(other!)
  await press('Yes')
  await done
  expect(await press('OK')).toBe(langDoc.sms.deleteConversation.gone)
  expect(contacts.value).toHaveLength(many - 2)
})
