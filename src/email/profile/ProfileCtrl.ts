import { computed, ref, watch } from 'vue'
import { notTwice } from '@/platform/notTwice'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { goInstead } from '@/session/navigation'
import { user } from '@/session/UserData'
import { workingCopy } from '@/session/workingCopy'
import { validateURL } from '@/ui/format/links'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { showToast } from '@/ui/messages/toasts'
import { getProfile, loadHotspots, setProfile, syncMailingList, syncProfile } from '../ECommunicationData'
import type { ProfileNetwork, SenderDetails, SenderProfile } from '../records'

const networks: ProfileNetwork[] = ['linkedin', 'twitter', 'facebook', 'instagram']

type Account = NonNullable<SenderProfile['socialProfile']>[number]

/** What of the sender a signature shows, unless the person has chosen otherwise. */
function withDefaults(profile: SenderDetails): SenderDetails {
  const { headshot, signature, teamPhoto, teamWeb = '', web = '' } = profile
  return {
    ...profile,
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

/** The accounts that a signature may lead to, in their usual order. */
function inOrder(accounts: Account[]): Account[] {
  const placeOf = ({ network }: Account) => networks.indexOf(network.toLowerCase() as ProfileNetwork)
  return [...accounts].sort((a, b) => placeOf(a) - placeOf(b) || Number(b.default) - Number(a.default))
}

/** After so many taps on a heading everything is fetched anew, and after a few more again: for those who help others. */
const TAPS_TO_SYNC = 9
const TAPS_LEFT = 5

/** Who the person's e-mails come from, and what of that their signature shows. */
export function ECommunicationProfileCtrl() {
  const { enableTeamSignature, showProfileSync, syncSocialAccountEntityConfig } =
    user.settings.entTools?.eCommunicationSettings ?? {}

  const sender = ref<SenderProfile>({})
  const profile = ref<SenderDetails>({})
  /** The account that the signature leads to on each network, by its id. */
  const accounts = ref<Partial<Record<ProfileNetwork, string>>>({})

  const written = () => JSON.stringify([profile.value, accounts.value])
  let before = written()
  const isUnsaved = () => written() !== before

  const networkOf = ({ network }: Account) => network.toLowerCase() as ProfileNetwork

  function takeOver(answer: SenderProfile, showHints: boolean) {
    const stored = answer.profile!
    sender.value = { ...answer, socialProfile: answer.socialProfile && inOrder(answer.socialProfile) }
    profile.value = { ...withDefaults(workingCopy(stored)), showHints }
    const inUse = (account: Account) =>
      !!stored[`${networkOf(account)}Show`] && stored[`${networkOf(account)}Link`] === account.link
    const chosen = answer.socialProfile?.filter(inUse).map(account => [networkOf(account), account.id])
    accounts.value = Object.fromEntries(chosen ?? [])
    before = written()
  }

  /** Has the organisation asked again; says whether it has answered. */
  async function fetchAnew(): Promise<boolean> {
    const answer = await syncProfile()
    const isSynced = !!answer?.success && !!answer.syncEcommProfile
    if (answer && !isSynced) void showAlert(langDoc.eCommunication.profile.feedback.synced.failed)
    return isSynced
  }

  const loaded = useLoadedList(async () => {
    const [first, showHints] = await Promise.all([getProfile(), loadHotspots()])
    // Nobody has asked for this person yet.
    const answer = first && !first.profile && (await fetchAnew()) ? await getProfile() : first
    // What hasn't come would be saved as something else.
    if (!answer?.profile || showHints === undefined) return false
    takeOver(answer, showHints)
    return true
  })
  void loaded.load()

  /** What the person has changed and not saved outlives it. */
  const sync = notTwice(async () => {
    const [former] = JSON.parse(before) as [SenderDetails]
    const changed = Object.entries(profile.value).filter(
      ([name, value]) => value !== former[name as keyof SenderDetails],
    )
    const chosenAccounts = accounts.value
    const isSynced = await whileLoading(async () => (await fetchAnew()) && loaded.load())
    if (!isSynced) return
    Object.assign(profile.value, Object.fromEntries(changed.filter(([, value]) => typeof value !== 'object')))
    accounts.value = chosenAccounts
    showToast(langDoc.eCommunication.profile.feedback.synced.success, { kind: 'success' })
  })

  let taps = 0
  function syncAttempt() {
    if (++taps < TAPS_TO_SYNC) return
    taps = TAPS_LEFT
    void sync()
    void syncMailingList()
  }

  // An address that leads nowhere isn't shown; once it is right, the person decides.
  const canShowWeb = computed(() => validateURL(profile.value.web ?? ''))
  watch(canShowWeb, valid => {
    if (!valid) profile.value.webShow = false
  })
  const hasWrongWeb = computed(() => !!profile.value.web && !canShowWeb.value)

  const isOn = (account: Account) => accounts.value[networkOf(account)] === account.id

  /** A signature leads to one account on each network. */
  function toggleAccount(account: Account) {
    accounts.value = { ...accounts.value, [networkOf(account)]: isOn(account) ? undefined : account.id }
  }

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

  const leave = () => goInstead('main.eCommunication.dashboard', {}, true)

  const saveSettings = notTwice(async () => {
    const chosen = syncSocialAccountEntityConfig && sender.value.socialProfile ? withAccounts() : profile.value
    const answer = await whileLoading(() => setProfile(chosen))
    if (!answer) return
    const { feedback, website } = langDoc.eCommunication.profile
    const { failed, success } = feedback.insert
    if (!answer.success) return showAlert(failed)
    before = written()
    if (hasWrongWeb.value) showToast(`${success} ${website.notShown}`, { kind: 'info' })
    else showToast(success, { kind: 'success' })
    await leave()
  })

  return {
    loaded,
    sender,
    profile,
    isUnsaved,
    canSync: computed(() => !!showProfileSync && !!sender.value.default?.myProfileSync),
    hasTeam: computed(() => !!enableTeamSignature && !!profile.value.teamShow),
    canShowWeb,
    hasWrongWeb,
    /** Only where the organisation keeps them; elsewhere a signature has the links that are stored. */
    accounts: computed(() => (syncSocialAccountEntityConfig ? (sender.value.socialProfile ?? []) : undefined)),
    isOn,
    toggleAccount,
    sync,
    syncAttempt,
    saveSettings,
    leave,
  }
}
