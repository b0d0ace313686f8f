import { onScopeDispose, ref } from 'vue'
import { deployment } from '@/platform/deployment'
import { local } from '@/platform/storage'
import { logUser, removeLoginCookie } from '@/session/AppSettings'
import { langDoc, setInitLang } from '@/session/LangService'
import { goInstead, routeExists } from '@/session/navigation'
import { root } from '@/session/root'
import type { UserSettings } from '@/session/types/UserSettings'
import {
  allowCompose,
  ensureTimezoneInitialized,
  loadAccountOwnersSettings,
  loadSettings,
  updateSettings,
  user,
} from '@/session/UserData'
import { hideLoader, showAlert, showAlertNoClose, showLoader } from '@/ui/Utils'
import { firstScreen } from './firstScreen'
import { keepIntents, restoreIntents } from './intents'
import { loginsInAddress, setRootLogins, updateLoginOptions, type LoginsInAddress } from './loginOptions'

export interface SignInOptions extends LoginsInAddress {
  /** The first steps have just been finished. */
  onBoardingComplete?: boolean | null
}

/** The door through which every start passes: who is there, and where do they go? */
export function SignInCtrl(given: SignInOptions) {
  const failed = ref(false)
  let left = false
  onScopeDispose(() => (left = true), true)

  const pluginContact = deployment.contact.data as { errorMsg?: string } | undefined

  async function loadApp() {
    failed.value = false
    showLoader()
    const record = await loadSettings()
    if (left) return
    if (!record) return fail()

    if (record.disObj) {
      const named = loginsInAddress(given)
      if (named) updateLoginOptions(record.disObj, named)
      setRootLogins(record.disObj)
      root.ssoInURL = given.sso === true
      root.socialInURL = given.social ?? ''
    }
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
    if (record.valid === false && !(await removeLoginCookie())) return fail()
    if (left) return
    if (pluginContact?.errorMsg) showAlertNoClose(pluginContact.errorMsg)
    else await goInstead('intro')
    hideLoader()
  }

  async function welcomeBack(record: UserSettings) {
    // A delegate comes back from the login window of an owner's network.
    const owner = local.take('oid')
    if (owner && loadAccountOwnersSettings(owner)) return loadApp()

    root.enterprise = !!record.entTools
    for (const prefill of ['accessCode', 'email', 'sso']) local.remove(prefill)
    void ensureTimezoneInitialized()
    if (record.disObj && record.disObj.origCard === undefined) {
      record.disObj.origCard = true
      void updateSettings(record, 'cardToggle')
    }
    await setInitLang()
    logUser('autoLogin')
    root.userSignedIn = true
    restoreIntents()
    await openFirstScreen(record)
    hideLoader()
  }

  async function openFirstScreen(record: UserSettings) {
    const screen = firstScreen({
      record,
      mayCompose: allowCompose(),
      mayText: user.smsAllowed,
      intents: root,
      path: root.urlPath,
      search: window.location.search,
      hasContact: !!pluginContact && !pluginContact.errorMsg,
      routeExists,
    })
    if (!screen) {
      showAlertNoClose(langDoc.service.roleWithoutContent)
      return
    }
    if (screen.fulfils === 'urlPath') root.urlPath = ''
    else if (screen.fulfils) Object.assign(root, { [screen.fulfils]: null })

    const { onBoardingComplete } = given
    await goInstead(screen.route, { ...screen.params, ...(onBoardingComplete ? { onBoardingComplete } : {}) })
    if (screen.offersUpgrade) void showAlert(langDoc.controller.upgradeCompanyAccount)
    if (pluginContact?.errorMsg) showAlertNoClose(pluginContact.errorMsg)
  }

  return { failed, loadApp }
}
