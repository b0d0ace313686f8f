import { confirmAlert, noOrYes } from '@/session/alerts'
import { allTexts, langDoc } from '@/session/LangService'
import { doServerMsg } from '@/session/messages/serverMessages'
import { go } from '@/session/navigation'
import type { UserSettings } from '@/session/types/UserSettings'
import {
  checkForFTimeMsg,
  currentlyDelegating,
  isAccOwner,
  notifyForNewDelegationApproval,
  updateSettings,
} from '@/session/UserData'
import { haveShares, recommended } from '@/shares/lists'

/**
 * Shows the server's message, or else asks open questions one after the other, until one leads to another screen. Users
 * who came by a link, or back from another account, get fewer (`asksAll`).
 */
export async function showMessageOrQuestions(record: UserSettings, asksAll: boolean) {
  const { serverMsg } = record
  if (!checkForFTimeMsg()) {
    if (serverMsg) {
      void updateSettings('clearServerMsg', record => delete record.serverMsg)
      return doServerMsg(serverMsg)
    }
    if (await checkForProspect(record)) return
  }
  if (!asksAll || record.msg?.wt === 1 || currentlyDelegating()) return
  const owners = notifyForNewDelegationApproval()
  if (owners.length) await askAboutDelegation(owners)
  else if (isAccOwner()) await askAboutRecommended()
}

const ask = (title: string, body: string, later: string, now: string) => confirmAlert(title, body, noOrYes(later, now))

/**
 * Prospects need places: asks users without any until they answer. Returns whether the user went to the settings to add
 * some.
 */
async function checkForProspect(record: UserSettings): Promise<boolean> {
  if (!record.prospect || record.locations) return false
  await allTexts()
  const { prospectLocationMSg, btnNotNow, btnYesPlease } = langDoc.controller
  const answer = await ask(langDoc.advFeatures.prospects, prospectLocationMSg, btnNotNow, btnYesPlease)
  if (answer) await go('main.settings.adv', { card: 'locations' }, true)
  else if (answer === false) void updateSettings('set locations', record => (record.locations = []))
  return !!answer
}

async function askAboutDelegation(owners: string[]) {
  const { dlgteReqstd, dlgteAccptOrRejct } = langDoc.intro
  const { dismiss, go: open } = langDoc.controller
  if (await ask(dlgteReqstd, `${dlgteAccptOrRejct}${owners.join(', ')}.`, dismiss, open)) await go('main.delegation')
}

async function askAboutRecommended() {
  if (!(await haveShares()) || !recommended.value.length) return
  const { preSelectdCntnt, plseApprveCntnt } = langDoc.intro
  const { comeBckLtr, viewEdit } = langDoc.controller
  if (await ask(preSelectdCntnt, plseApprveCntnt, comeBckLtr, viewEdit)) await go('main.shares.recommended')
}
