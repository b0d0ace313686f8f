import { promiseTimeout, until } from '@vueuse/core'
import { watch } from 'vue'
import { reloadTheApp, willReturn, willStay } from '@/platform/windows'
import { fillText } from '@/texts/fillText'
import { allDone, stillRunning } from './acts'
import { confirmAlert, noOrYes } from './alerts'
import { logoutUser } from './AppSettings'
import { langDoc } from './LangService'
import { coverPage, whileLoading } from './loader'
import { popups, showPopup } from './popups'
import { currentAccountName } from './user/acting'

/** After this time the user chooses whether to wait on, in ms. */
const PATIENCE = 10_000

type Answer = 'leave' | 'now' | 'stay' | 'wait'

/** What still runs may take long, as an upload, or wait for a lost connection. */
async function askWhetherToWait(done: Promise<unknown>): Promise<Answer> {
  const { stillSending, controller } = langDoc
  const { answer, close } = showPopup<Answer>({
    title: stillSending[stillRunning()],
    body: stillSending.then,
    buttons: [
      { text: controller.btnCancel, value: 'stay' },
      { text: stillSending.dontWait, value: 'now', takesAway: true },
    ],
    outlivesRoute: true,
  })
  void done.then(() => close('wait'))
  // What still runs has a question of its own.
  const stopWatching = watch(
    () => popups.length > 1,
    () => close('wait'),
    { flush: 'sync' },
  )
  const given = (await answer) ?? 'stay'
  stopWatching()
  return given
}

/** The user may have read that something wasn't sent, and want to see to it here. */
async function askWhetherToLeave(): Promise<Answer> {
  const { body, leave, stay, title } = langDoc.stillLeave
  const question = fillText(body, { '[name]': currentAccountName() })
  return (await confirmAlert(title, question, noOrYes(stay, leave))) ? 'leave' : 'stay'
}

/** Waits until nothing runs, and the user has read what came of it. */
async function waitForActs(isMeant: () => boolean): Promise<Answer> {
  const before = [...popups]
  const hasNews = () => popups.some(popup => !before.includes(popup))
  let hasRead = false
  while (isMeant()) {
    const done = allDone().then(() => true)
    const news = until(hasNews).toBe(true, { timeout: PATIENCE })
    const isOver = await coverPage(() => Promise.race([done, news]), langDoc.stillSending[stillRunning()])
    if (hasNews()) {
      hasRead = true
      await until(hasNews).toBe(false)
    } else if (isOver) {
      return hasRead ? askWhetherToLeave() : 'leave'
    } else {
      const answer = await askWhetherToWait(done)
      if (answer !== 'wait') return answer
    }
  }
  return 'stay'
}

/** Only the latest wish to leave counts: what the user reads may lead elsewhere. */
let latest: object | undefined

/** The user won't see on the page itself that something has failed. */
export const isLeaving = () => !!latest

async function leave(go: () => unknown, goNow: () => unknown) {
  const wish = (latest = {})
  const answer = await waitForActs(() => wish === latest)
  if (wish === latest) latest = undefined
  if (answer === 'leave') await go()
  if (answer === 'now') await goNow()
}

/**
 * Before the user switches accounts, signs out or leaves for a login page, all that they have started comes to its end,
 * and they read what went wrong. If they don't want to wait for it, `goNow` runs. Nothing awaits this: the press that
 * leads here is an act itself.
 */
export const leaveAccount = (go: () => unknown, goNow = go) => void leave(go, goNow)

/** By then another page has replaced this one, or the user has stopped it. */
const PAGE_LOADS_WITHIN = 15_000

/** Replaces this page with a login page, which leads back here. */
export const leaveFor = (address: string) =>
  leaveAccount(() =>
    coverPage(async () => {
      willReturn()
      window.location.replace(address)
      await promiseTimeout(PAGE_LOADS_WITHIN)
      willStay()
    }),
  )

/** The server wants this page to start again. */
export const reloadOnceDone = () =>
  void allDone().then(async () => {
    if (!popups.length) return reloadTheApp(true)
    await until(() => popups.length).toBe(0)
    reloadOnceDone()
  })

export const signOut = () => leaveAccount(() => whileLoading(logoutUser))
