import { promiseTimeout } from '@vueuse/core'
import { watch } from 'vue'
import { notTwice } from '@/platform/notTwice'
import { reloadTheApp, willReturn } from '@/platform/windows'
import { allDone, stillRunning } from './acts'
import { logoutUser } from './AppSettings'
import { langDoc } from './LangService'
import { coverPage, whileLoading } from './loader'
import { popups, showPopup } from './popups'

/** After this time the user chooses whether to wait on, in ms. */
const PATIENCE = 10_000

type Answer = 'done' | 'now' | 'stay' | 'wait'

/** What still runs may take long, as an upload, or wait for a lost connection. */
async function askWhetherToWait(done: Promise<Answer>): Promise<Answer> {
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
  void done.then(close)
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

async function waitForActs(): Promise<Answer> {
  const done = allDone().then((): Answer => 'done')
  for (;;) {
    const message = langDoc.stillSending[stillRunning()]
    const isDone = await coverPage(() => Promise.race([done, promiseTimeout(PATIENCE)]), message)
    const answer = isDone || (popups.length ? 'wait' : await askWhetherToWait(done))
    if (answer !== 'wait') return answer
  }
}

const leave = notTwice(async (go: () => unknown, goNow: () => unknown) => {
  const answer = await waitForActs()
  if (answer === 'done') await go()
  if (answer === 'now') await goNow()
})

/**
 * Before the user switches accounts, signs out or leaves for a login page, all that they have started comes to its end.
 * If they don't want to wait for it, `goNow` runs. Nothing awaits this: the press that leads here is an act itself.
 */
export const leaveAccount = (go: () => unknown, goNow = go) => void leave(go, goNow)

/** By then another page has replaced this one, or the user has stopped it. */
const PAGE_LOADS_WITHIN = 15_000

/** Replaces this page with a login page, which leads back here. */
export const leaveFor = (address: string) =>
  leaveAccount(() =>
    coverPage(() => {
      willReturn()
      window.location.replace(address)
      return promiseTimeout(PAGE_LOADS_WITHIN)
    }),
  )

/** The server wants this page to start again. */
export const reloadOnceDone = () => void allDone().then(() => reloadTheApp(true))

export const signOut = () => leaveAccount(() => whileLoading(logoutUser))
