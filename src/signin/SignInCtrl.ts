/*
 * Takes the app from the sign-in route to its first screen, or reports that this failed. `enter`
 * begins reading the outcome of a login window and calls `loadApp`, which runs `openApp`: it takes
 * the settings record and hands over to `openIntro` or `openFirstScreen`. Both may switch the
 * account and run `openApp` again from the top. Links travel through `root`: `openIntro` keeps
 * them, `openFirstScreen` restores them, and `open` marks them as followed once the screen is
 * there. Call `enter` once, and `loadApp` for another try.
 */
import { onScopeDispose, ref } from 'vue'
import { fetchPatiently } from '@/platform/connection/connection'
import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { forgetEarlyAnswers } from '@/platform/launch/earlyRequests'
import { clearAddress } from '@/platform/launch/intents'
import { noteStart } from '@/platform/launch/lastStart'
import { whenIdle } from '@/platform/whenIdle'
import { showAlert, showAlertNoClose, tellNoAccess } from '@/session/alerts'
import { removeLoginCookie } from '@/session/AppSettings'
import { allTexts, currentLang, langDoc, setInitLang } from '@/session/LangService'
import { signOut } from '@/session/leaving'
import { hideLoader, showLoader } from '@/session/loader'
import { explainLostCode } from '@/session/lostCode'
import { canOpen, currentRoute, goInstead, loadScreen } from '@/session/navigation'
import { keepOpen, showPopup } from '@/session/popups'
import { root } from '@/session/root'
import type { UserSettings } from '@/session/types/UserSettings'
import { logUser } from '@/session/usageLog'
import {
  allowCompose,
  currentlyDelegating,
  loadAccountOwnersSettings,
  rememberedOwner,
  showLogout,
  updateSettings,
  user,
} from '@/session/UserData'
import { checkMessaging } from './auth/checkMessaging'
import { takeSettings } from './earlySettings'
import { firstScreen, type FirstScreen } from './firstScreen'
import { forgetVisitor } from './joining/enterpriseForm'
import { keepIntents, markFollowed, restoreIntents, waitingIntents } from './keptIntents'
import { loginsInAddress, setRootLogins, updateLoginOptions, type LoginsInAddress } from './loginOptions'

export interface SignInOptions extends LoginsInAddress {
  /** The account to switch to. */
  account?: { oid: string | null; admin: boolean }
  /** The user has just finished the first steps. */
  onBoardingComplete?: boolean | null
}

/** A quick start shows no loader. */
const LOADER_DELAY = 150

/** Every start of the app goes through here: it finds out who the user is and opens the first screen. */
export function SignInCtrl(options: SignInOptions) {
  // True after a start that ended without a screen; `openApp` resets it at each try.
  const failed = ref(false)
  // Checked after long waits, so that a start whose owner has been disposed doesn't navigate any
  // more.
  let hasLeft = false
  // The `true` silences Vue's warning when there is no active scope, as when this is called
  // outside a component.
  onScopeDispose(() => {
    hasLeft = true
    hideLoader()
  }, true)

  const pluginContact = deployment.contact.data as { errorMsg?: string } | undefined
  /** Must be known before a visitor's session is ended. */
  let loginOutcome = Promise.resolve()

  async function enter() {
    // Comes before the settings are taken, since they depend on the account.
    if (options.account) loadAccountOwnersSettings(options.account.oid, options.account.admin)
    showLoader('', LOADER_DELAY)
    if (deployment.app) {
      const { checkVersion } = await import('./phoneVersion')
      await checkVersion()
      void device.push?.isAllowed().then(
        allowed => (root.notifPermission = allowed),
        () => {},
      )
    }
    // Not awaited here, so that the settings can load at the same time; `openApp` waits for it.
    loginOutcome = checkMessaging()
    await loadApp()
  }

  // Also the way to try again. An error on the way ends in `failed` and doesn't reach the caller.
  const loadApp = () =>
    openApp()
      .catch(error => {
        void explainLostCode(error)
        fail()
      })
      // The feed still needs its own.
      .finally(() => currentRoute() !== 'main.articles' && forgetEarlyAnswers())

  async function openApp(): Promise<void> {
    failed.value = false
    showLoader('', LOADER_DELAY)
    const record = await takeSettings()
    // When a login matches a single account and its request succeeds, this never resolves: the
    // start stands still until the page reloads.
    await loginOutcome
    if (hasLeft) return
    if (!record) return fail()

    // The record is narrowed to the ways named in the address before `root` gets them; without
    // such flags it stays as it came.
    if (record.disObj) {
      const logins = loginsInAddress(options)
      if (logins) updateLoginOptions(record.disObj, logins)
      setRootLogins(record.disObj)
      root.ssoInURL = options.sso === true
      root.socialInURL = options.social ?? ''
    }
    // Only an explicit `false` marks a visitor. A record without `valid` belongs to a signed-in
    // user.
    if (record.valid !== false) forgetVisitor()
    if (record.valid === false || record.intro) await openIntro(record)
    else await openFirstScreen(record)
  }

  function fail() {
    failed.value = true
    hideLoader()
  }

  /** For visitors, and for new users until they finish the first steps. */
  async function openIntro(record: UserSettings) {
    // Comes first, so that the links are stored whichever way this method ends, even by another
    // `openApp`.
    keepIntents()
    if (record.error === 'accOwnErr') {
      root.errorObj = { valid: false, error: record.error }
      // The user goes on in their own account.
      return loadAccountOwnersSettings(null) ? openApp() : fail()
    }
    // A head start while the cookie is being removed. The error can be dropped, because
    // `goInstead` needs the same code.
    loadScreen('intro').catch(() => {})
    if (record.intro) {
      await setInitLang()
      // The sign-in screen does with fewer texts than the first steps.
      allTexts().catch(() => {})
    }
    // A visitor's old session has to end before the intro opens. New users skip this and stay
    // signed in.
    if (record.valid === false && !(await removeLoginCookie())) return fail()
    if (hasLeft) return
    if (pluginContact?.errorMsg) showAlertNoClose(pluginContact.errorMsg)
    else await goInstead('intro')
    hideLoader()
    // Visitors get the server's message here, since `afterSignIn` runs for them at no point.
    if (record.valid === false && record.serverMsg) {
      const { doServerMsg } = await import('@/session/messages/serverMessages')
      await doServerMsg(record.serverMsg)
    }
  }

  async function openFirstScreen(record: UserSettings) {
    // After a switch `currentlyDelegating` holds, so the restarted `openApp` neither asks again
    // nor loops. If the switch is refused, the start goes on in the user's own account.
    const before = currentlyDelegating() ? undefined : rememberedOwner()
    const goesOn = before && (await (await import('./ownerBefore')).goesOnFor(before))
    if (goesOn && loadAccountOwnersSettings(before.oid, before.admin)) return openApp()

    root.enterprise = !!record.entTools
    // Sets the default once: a stored `false` is the user's choice and stays.
    if (record.disObj && record.disObj.origCard === undefined)
      void updateSettings('cardToggle', ({ disObj }) => (disObj!.origCard = true))
    await setInitLang()
    root.userSignedIn = true
    // Has to precede `chooseScreen`, which reads the links from `root`.
    restoreIntents()

    const screen = chooseScreen(record)
    if (screen) await open(screen)
    else explainMissingRights()
    // Still being at `signin` means that the screen didn't load. Without a screen the route stays
    // there on purpose, under the popup.
    if (screen && currentRoute() === 'signin') return fail()
    const startsElsewhere = screen?.isDefault && screen.route !== 'main.articles'
    // `daysAgo` is stored only for a default screen other than the feed; otherwise the spread adds
    // no key.
    noteStart({ lang: currentLang(), ...(startsElsewhere && { daysAgo: false }) })
    hideLoader()
    logUser('autoLogin')
    whenIdle(async () => {
      const { afterSignIn } = await fetchPatiently(() => import('./afterSignIn/afterSignIn'))
      // The user may have switched accounts meanwhile.
      if (record.uuid === user.settings.uuid) await afterSignIn(record, !!screen?.isDefault && !options.account)
    })
  }

  /** The user may only sign out. */
  function explainMissingRights() {
    // Answers `keepOpen`, so the popup stays while the sign-out runs.
    const onTap = () => (void signOut(), keepOpen)
    const buttons = showLogout() ? [{ text: langDoc.sideMenu.logout, type: 'button-primary' as const, onTap }] : []
    const body = langDoc.service.roleWithoutContent
    showPopup({ title: root.appTitle, body, buttons, dismissal: 'never', outlivesRoute: true })
  }

  // Reads the rights and links at the moment of the call. A contact with an `errorMsg` counts as
  // no contact.
  const chooseScreen = (record: UserSettings) =>
    firstScreen({
      record,
      mayPublish: user.publishAllowed,
      mayCompose: allowCompose(),
      intents: waitingIntents(),
      path: root.urlPath,
      search: window.location.search,
      hasContact: !!pluginContact && !pluginContact.errorMsg,
      canOpen,
    })

  async function open({ route, params, clears, isDefault, isRefused, offersUpgrade }: FirstScreen) {
    await goInstead(route, isDefault ? { onBoardingComplete: options.onBoardingComplete } : params)
    // The screen's code didn't load: the next try needs the links again.
    if (currentRoute() === 'signin') return
    // `clears` names the one field of `root` that this screen has used up; without it, the links
    // are marked as followed.
    if (clears) Object.assign(root, { [clears]: null })
    else markFollowed(root)
    root.urlPath = ''
    clearAddress()
    if (isRefused) void tellNoAccess()
    if (offersUpgrade) void showAlert(langDoc.controller.upgradeCompanyAccount)
    if (isDefault && pluginContact?.errorMsg) showAlertNoClose(pluginContact.errorMsg)
  }

  return { failed, enter, loadApp }
}
