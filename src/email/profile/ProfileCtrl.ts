/*
 * Loads the sender's profile, lets the page edit it, and saves only what the user has changed.
 * `show` puts a loaded answer into three values that belong together: `profile` (edited),
 * `savedProfile` (what it started from) and `accounts` (chosen ids). `useForm` keeps the three as
 * one entry, so unsaved work comes back with its own starting point. On saving, the profile is
 * read again and the difference between `savedProfile` and the form is laid over it, which keeps
 * what was changed elsewhere meanwhile.
 */
import { computed, ref, watch } from 'vue'
import { notTwice } from '@/platform/notTwice'
import { takeTurn } from '@/session/acts'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { workingCopy } from '@/session/workingCopy'
import { validateURL } from '@/ui/format/links'
import { useLoaded } from '@/ui/lists/useLoaded'
import { showToast } from '@/ui/messages/toasts'
import { hasChanges, isSameContent, withChanges } from '../comparing'
import { getProfile, loadHotspots, setProfile, syncMailingList, syncProfile } from '../ECommunicationData'
import { emailSettings } from '../emailSettings'
import { useForm } from '../page/useForm'
import type { ProfileNetwork, SenderDetails, SenderProfile } from '../records'
import { openDashboard } from '../referrer'

/**
 * The order counts: `sortAccounts` ranks by position here. The names are also the prefixes of the
 * profile's fields, as in `linkedinShow`.
 */
const networks: ProfileNetwork[] = ['linkedin', 'twitter', 'facebook', 'instagram']

type Account = NonNullable<SenderProfile['socialProfile']>[number]

/** Fills in the choices that the user hasn't made yet. */
function withDefaults(profile: SenderDetails, showHints: boolean): SenderDetails {
  const { headshot, signature, teamPhoto, teamWeb = '', web = '' } = profile
  const links = networks.flatMap(network => [
    [`${network}Show`, !!profile[`${network}Show`]],
    [`${network}Link`, profile[`${network}Link`] ?? ''],
    [`${network}Handle`, profile[`${network}Handle`] ?? ''],
  ])
  // The stored profile comes first so that the values below it win. A choice already made stays:
  // `headshotShow: false` remains false, while undefined becomes true if there is a headshot.
  return {
    ...profile,
    ...Object.fromEntries(links),
    showHints,
    web,
    addressShow: !!profile.addressShow,
    webShow: (profile.webShow ?? true) && validateURL(web),
    headshotShow: profile.headshotShow ?? !!headshot,
    signatureShow: profile.signatureShow ?? !!signature,
    syncCRMContacts: !!profile.syncCRMContacts,
    teamPhotoShow: profile.teamPhotoShow ?? !!teamPhoto,
    teamWebShow: (profile.teamWebShow ?? true) && validateURL(teamWeb),
  }
}

const networkOf = ({ network }: Account) => network.toLowerCase() as ProfileNetwork

function sortAccounts(accounts: Account[]): Account[] {
  const rankOf = (account: Account) => networks.indexOf(networkOf(account))
  // Sorts a copy, since `sort` changes its array. Within a network the default account comes
  // first: 0 - 1 is negative when only `a` is the default.
  return [...accounts].sort((a, b) => rankOf(a) - rankOf(b) || Number(b.default) - Number(a.default))
}

/** For the support team: the 9th tap on a heading synchronises everything, and then every 4th. */
const TAPS_TO_SYNC = 9
/**
 * Four taps short of `TAPS_TO_SYNC`, so the taps that synchronise are the 9th, 13th, 17th and so
 * on.
 */
const TAPS_AFTER_SYNC = 5

/** Edits what the signature of the user's e-mails shows. */
export function ECommunicationProfileCtrl() {
  const { enableTeamSignature, showProfileSync, syncSocialAccountEntityConfig } = emailSettings()

  const sender = ref<SenderProfile>({})
  const profile = ref<SenderDetails>({})
  let savedProfile: SenderDetails = {}
  /** The id of the account that the signature links to on each network. */
  const accounts = ref<Partial<Record<ProfileNetwork, string>>>({})

  const leave = openDashboard
  // Calls the entries function at once, so the refs and `savedProfile` must be declared above.
  const { left, leftUnless, isUnsaved, noteSaved, settle, finish } = useForm(
    'sender',
    () => ({ profile: profile.value, accounts: accounts.value, savedProfile }),
    leave,
  )

  function show(answer: SenderProfile, showHints: boolean) {
    const stored = answer.profile!
    sender.value = { ...answer, socialProfile: answer.socialProfile && sortAccounts(answer.socialProfile) }
    savedProfile = withDefaults(stored, showHints)
    profile.value = workingCopy(savedProfile)
    // The stored profile has links and no account ids, so an account counts as chosen if its
    // network is shown and the links are equal.
    const inUse = (account: Account) =>
      !!stored[`${networkOf(account)}Show`] && stored[`${networkOf(account)}Link`] === account.link
    const chosen = answer.socialProfile?.filter(inUse).map(account => [networkOf(account), account.id])
    accounts.value = Object.fromEntries(chosen ?? [])
    // Comes last: the three values set above are what `isUnsaved` compares with from now on.
    noteSaved()
  }

  /** Brings the profile from the organisation to the server, and answers whether that worked. */
  async function syncServer(): Promise<boolean> {
    const answer = await syncProfile()
    const isSynced = !!answer?.success && !!answer.syncEcommProfile
    if (answer && !isSynced) void showAlert(langDoc.eCommunication.profile.feedback.synced.failed)
    return isSynced
  }

  /** The form waits for all of it: what is missing would be saved as something else. */
  const saved = useLoaded(async () => {
    const [first, showHints] = await Promise.all([getProfile(), loadHotspots()])
    // The server doesn't have a new user's profile yet.
    const answer = first && !first.profile && (await syncServer()) ? await getProfile() : first
    if (!answer?.profile || showHints === undefined) return undefined
    // `left` is only for the first load. `sync` loads again, and `left` would then replace what
    // the user has entered since.
    const isFirst = saved.phase.value !== 'ready'
    show(answer, showHints)
    if (!isFirst || !left) return true
    const unsaved = leftUnless(
      hasChanges(savedProfile, left.savedProfile, left.profile) && isSameContent(accounts.value, left.accounts),
      () => showToast(langDoc.eCommunication.profile.feedback.insert.success, { kind: 'success' }),
    )
    // The old `savedProfile` comes back too, so that saving compares with what the user started
    // from. `show` has already called `noteSaved`, so the form counts as unsaved.
    if (unsaved) ({ profile: profile.value, accounts: accounts.value, savedProfile } = unsaved)
    return true
  })
  void saved.load()

  /** Brings the organisation's data into the form. Unsaved changes stay. */
  const sync = notTwice(async () => {
    // Collected before loading, because `show` replaces `profile` and `accounts`. Objects and null
    // are left out: `!==` would compare objects by identity, not by content.
    const changes = Object.entries(profile.value).filter(
      ([name, value]) => typeof value !== 'object' && value !== savedProfile[name as keyof SenderDetails],
    )
    const chosenAccounts = accounts.value
    const isSynced = await whileLoading(async () => (await syncServer()) && saved.load())
    if (!isSynced) return
    Object.assign(profile.value, Object.fromEntries(changes))
    accounts.value = chosenAccounts
    showToast(langDoc.eCommunication.profile.feedback.synced.success, { kind: 'success' })
  })

  let taps = 0
  function syncAttempt() {
    if (++taps < TAPS_TO_SYNC) return
    taps = TAPS_AFTER_SYNC
    void sync()
    void syncMailingList()
  }

  // A wrong address is hidden. Once it is corrected, the user has to show it again.
  const canShowWeb = computed(() => validateURL(profile.value.web ?? ''))
  watch(canShowWeb, valid => {
    if (!valid) profile.value.webShow = false
  })
  const hasWrongWeb = computed(() => !!profile.value.web && !canShowWeb.value)

  const isOn = (account: Account) => accounts.value[networkOf(account)] === account.id

  /** A signature links to one account on each network. */
  function toggleAccount(account: Account) {
    // JSON drops undefined, so where no account was chosen, switching one on and off again leaves
    // no unsaved change.
    accounts.value = { ...accounts.value, [networkOf(account)]: isOn(account) ? undefined : account.id }
  }

  // Turns the chosen ids back into the fields that are stored. A network without a choice is
  // cleared: false and two empty texts.
  function withAccounts(): SenderDetails {
    const chosen = { ...profile.value }
    for (const network of networks) {
      const account = sender.value.socialProfile?.find(one => networkOf(one) === network && isOn(one))
      chosen[`${network}Show`] = !!account
      chosen[`${network}Link`] = account?.link ?? ''
      chosen[`${network}Handle`] = account?.handle ?? ''
    }
    return chosen
  }

  async function saveSettings() {
    // Without a list of accounts `withAccounts` would clear all four networks, so the links in the
    // profile are then left alone.
    const chosen = syncSocialAccountEntityConfig && sender.value.socialProfile ? withAccounts() : profile.value
    const answer = await whileLoading(async () => {
      await takeTurn('sender')
      const [now, showHints] = await Promise.all([getProfile(), loadHotspots()])
      if (!now?.profile || showHints === undefined) return undefined
      // Both sides of the comparison need the same defaults. If `web` was changed only elsewhere,
      // `savedProfile` and `chosen` agree on it and the value from `now` stays.
      return setProfile(withChanges(withDefaults(now.profile, showHints), savedProfile, chosen))
    })
    if (!answer) return
    const { feedback, website } = langDoc.eCommunication.profile
    const { failed, success } = feedback.insert
    // A refusal ends here without `finish`, so the changes stay in the form and still count as
    // unsaved.
    if (!answer.success) return showAlert(failed)
    if (hasWrongWeb.value) showToast(`${success} ${website.notShown}`, { kind: 'info' })
    else showToast(success, { kind: 'success' })
    await finish()
  }

  return {
    saved,
    sender,
    profile,
    isUnsaved,
    settle,
    canSync: computed(() => !!showProfileSync && !!sender.value.default?.myProfileSync),
    hasTeam: computed(() => !!enableTeamSignature && !!profile.value.teamShow),
    canShowWeb,
    hasWrongWeb,
    /** Undefined where the organisation doesn't manage them: the signature then has the stored links. */
    accounts: computed(() => (syncSocialAccountEntityConfig ? (sender.value.socialProfile ?? []) : undefined)),
    isOn,
    toggleAccount,
    sync,
    syncAttempt,
    saveSettings,
    leave,
  }
}
