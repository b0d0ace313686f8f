import { onScopeDispose, ref } from 'vue'
import { fetchPatiently } from '@/platform/connection/connection'
import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { forgetEarlyAnswers } from '@/platform/launch/earlyRequests'
import { clearAddress } from '@/platform/launch/intents'
import { noteStart } from '@/platform/launch/lastStart'
import { local } from '@/platform/storage'
import { whenIdle } from '@/platform/whenIdle'
import { showAlert, showAlertNoClose } from '@/session/alerts'
import { removeLoginCookie } from '@/session/AppSettings'
import { allTexts, currentLang, langDoc, setInitLang } from '@/session/LangService'
import { hideLoader, showLoader } from '@/session/loader'
import { canOpen, currentRoute, goInstead, prepare } from '@/session/navigation'
import { root } from '@/session/root'
import type { UserSettings } from '@/session/types/UserSettings'
import { logUser } from '@/session/usageLog'
import { allowCompose, loadAccountOwnersSettings, updateSettings, user } from '@/session/UserData'
import { checkMessaging } from './auth/checkMessaging'
import { forgetVisitor } from './joining/enterpriseForm'
import { firstScreen, type FirstScreen } from './firstScreen'
import { findWhoIsThere } from './earlySettings'
import { keepIntents, markFollowed, restoreIntents, waitingIntents } from './keptIntents'
import { loginsInAddress, setRootLogins, updateLoginOptions, type LoginsInAddress } from './loginOptions'

export interface SignInOptions extends LoginsInAddress {
  /** The first steps have just been finished. */
  onBoardingComplete?: boolean | null
}

/** A start that is quicker shows its first page only. */
const PATIENCE = 150

/** The door through which every start passes: who is there, and where do they go? */
export function SignInCtrl(given: SignInOptions) {
  const failed = ref(false)
  let left = false
  onScopeDispose(() => {
    left = true
    hideLoader()
  }, true)

  const pluginContact = deployment.contact.data as { errorMsg?: string } | undefined
  /** What came of a login is settled before anybody counts as a visitor, whose session ends. */
  let outcome = Promise.resolve()

  async function enter() {
    showLoader('', PATIENCE)
    if (deployment.app) {
      const { checkVersion } = await import('./phoneVersion')
      await checkVersion()
      void device.push?.isAllowed().then(
        allowed => (root.notifPermission = allowed),
        () => {},
      )
    }
    outcome = checkMessaging()
    await loadApp()
  }

  const loadApp = () =>
    leadOn()
      .catch(() => {
        // Texts and code come over the connection as well.
        root.errorObj = { message: 'noConnection' }
        fail()
      })
      .finally(forgetEarlyAnswers)

  async function leadOn(): Promise<void> {
    failed.value = false
    showLoader('', PATIENCE)
    const record = await findWhoIsThere()
    await outcome
    if (left) return
    if (!record) return fail()

    if (record.disObj) {
      const named = loginsInAddress(given)
      if (named) updateLoginOptions(record.disObj, named)
      setRootLogins(record.disObj)
      root.ssoInURL = given.sso === true
      root.socialInURL = given.social ?? ''
    }
    if (record.valid !== false) forgetVisitor()
    if (record.valid === false || record.intro) await welcomeVisitor(record)
    else await welcomeBack(record)
  }

  function fail() {
    failed.value = true
    hideLoader()
  }

  async function welcomeVisitor(record: UserSettings) {
    keepIntents()
    if (record.error === 'accOwnErr') {
      root.errorObj = { valid: false, error: record.error }
      return fail()
    }
    prepare('intro')
    if (record.intro) {
      await setInitLang()
      // The first steps need more texts than the door.
      allTexts().catch(() => {})
    }
    if (record.valid === false && !(await removeLoginCookie())) return fail()
    if (left) return
    if (pluginContact?.errorMsg) showAlertNoClose(pluginContact.errorMsg)
    else await goInstead('intro')
    hideLoader()
    if (record.valid === false && record.serverMsg) {
      const { doServerMsg } = await import('@/session/messages/serverMessages')
      await doServerMsg(record.serverMsg)
    }
  }

  async function welcomeBack(record: UserSettings) {
    // A delegate comes back from the login window of an owner's network.
    const owner = local.take('oid')
    if (owner && loadAccountOwnersSettings(owner)) return leadOn()

    root.enterprise = !!record.entTools
    if (record.disObj && record.disObj.origCard === undefined)
      void updateSettings('cardToggle', ({ disObj }) => (disObj!.origCard = true))
    await setInitLang()
    root.userSignedIn = true
    restoreIntents()

    const screen = chooseScreen(record)
    if (screen) await open(screen)
    else showAlertNoClose(langDoc.service.roleWithoutContent)
    if (screen && currentRoute() === 'signin') return fail()
    const otherPage = screen?.usual && screen.route !== 'main.articles'
    noteStart({ lang: currentLang(), ...(otherPage && { daysAgo: false }) })
    hideLoader()
    logUser('autoLogin')
    whenIdle(async () => {
      const { afterSignIn } = await fetchPatiently(() => import('./afterSignIn/afterSignIn'))
      await afterSignIn(record, !screen?.usual)
    })
  }

  const chooseScreen = (record: UserSettings) =>
    firstScreen({
      record,
      mayCompose: allowCompose(),
      mayText: user.smsAllowed,
      intents: waitingIntents(),
      path: root.urlPath,
      search: window.location.search,
      hasContact: !!pluginContact && !pluginContact.errorMsg,
      canOpen,
    })

  async function open({ route, params, fulfils, usual, offersUpgrade }: FirstScreen) {
    await goInstead(route, usual ? { onBoardingComplete: given.onBoardingComplete } : params)
    // Its code hasn't come, and can be asked for again.
    if (currentRoute() === 'signin') return
    if (fulfils) Object.assign(root, { [fulfils]: null })
    else markFollowed(root)
    root.urlPath = ''
    clearAddress()
    if (offersUpgrade) void showAlert(langDoc.controller.upgradeCompanyAccount)
    if (usual && pluginContact?.errorMsg) showAlertNoClose(pluginContact.errorMsg)
  }

  return { failed, enter, loadApp }
}
