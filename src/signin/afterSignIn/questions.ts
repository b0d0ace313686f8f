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
 * Says what the server wants said, or else asks what waits for the person's answer: one question after the other, until
 * one leads them away. Whoever came for something particular is asked less.
 */
export async function tellAndAsk(record: UserSettings, cameForSomething: boolean) {
  const { serverMsg } = record
  if (!checkForFTimeMsg()) {
    if (serverMsg) {
      void updateSettings('clearServerMsg', record => delete record.serverMsg)
      return doServerMsg(serverMsg)
    }
    if (await checkForProspect(record)) return
  }
  if (cameForSomething || record.msg?.wt === 1 || currentlyDelegating()) return
  const owners = notifyForNewDelegationApproval()
  if (owners.length) await askAboutDelegation(owners)
  else if (isAccOwner()) await tellAboutRecommended()
}

const ask = (title: string, body: string, later: string, now: string) => confirmAlert(title, body, noOrYes(later, now))

/** Prospects come from places: somebody without any is asked until they have answered. Says whether they went there. */
async function checkForProspect(record: UserSettings): Promise<boolean> {
  if (!record.prospect || record.locations) return false
  await allTexts()
  const { prospectLocationMSg, btnNotNow, btnYesPlease } = langDoc.controller
  const answer = await ask(langDoc.advFeatures.prospects, prospectLocationMSg, btnNotNow, btnYesPlease)
  if (answer) await go('main.settings.adv', { adding: 'locations' }, true)
  else if (answer === false) void updateSettings('set locations', record => (record.locations = []))
  return !!answer
}

async function askAboutDelegation(owners: string[]) {
  const { dlgteReqstd, dlgteAccptOrRejct } = langDoc.intro
  const { dismiss, go: open } = langDoc.controller
  if (await ask(dlgteReqstd, `${dlgteAccptOrRejct}${owners.join(', ')}.`, dismiss, open)) await go('main.delegation')
}

async function tellAboutRecommended() {
  if (!(await haveShares()) || !recommended.value.length) return
  const { preSelectdCntnt, plseApprveCntnt } = langDoc.intro
  const { comeBckLtr, viewEdit } = langDoc.controller
  if (await ask(preSelectdCntnt, plseApprveCntnt, comeBckLtr, viewEdit)) await go('main.shares.recommended')
}
