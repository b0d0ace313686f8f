import { computed, shallowRef } from 'vue'
import { changesInTurn } from '@/session/acts'
import { showAlert } from '@/session/alerts'
import { currentLang, langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { openModal } from '@/ui/dialogs/modals'
import { showToast } from '@/ui/messages/toasts'
import { getProfile, importStatus, setProfile, syncContacts } from '../ECommunicationData'
import type { ContactJobStatus, SenderProfile } from '../records'
import { acknowledgeJob, isSync, noteSync, useContactJob } from './useContactJob'

const loadDialog = () => import('./import/ImportModal.vue')

/** Imports contacts from a file or from the organisation, and calls `changed` when there may be new ones. */
export function useContactSources(changed: () => unknown) {
  const { follow, stop } = useContactJob()
  const sender = shallowRef<SenderProfile>()
  void getProfile().then(profile => (sender.value = profile))

  /** The organisation's introduction to the import, in the user's language. */
  function customContactImportMessaging() {
    const given = sender.value?.default?.contactImportMessaging
    return typeof given === 'string' ? given : given?.find(({ lang }) => lang === currentLang())?.value
  }

  async function showImport(latest: ContactJobStatus) {
    stop()
    const message = customContactImportMessaging()
    const done = await openModal(loadDialog, { latest, message })
    if (done === 'running') await follow(latest)
    if (done) changed()
  }

  /** Also loads the dialog that shows the result. */
  async function latestJob() {
    const [latest] = await whileLoading(() => Promise.all([importStatus(), loadDialog()]))
    if (latest && !latest.success) void showAlert(langDoc.eCommunication.contact.syncModal.jobFailed)
    return latest?.success ? latest : undefined
  }

  /** Opens the import dialog if there are errors to list; otherwise a message is enough. */
  function showResult(ended: ContactJobStatus) {
    changed()
    if (ended.status?.failList.length) return showImport(ended)
    void acknowledgeJob()
    const { jobCompleted, jobFailed } = langDoc.eCommunication.contact.syncModal
    return ended.processed ? showToast(jobCompleted, { kind: 'success' }) : showAlert(jobFailed)
  }

  function showProgress(text: string, latest: ContactJobStatus) {
    showToast(text, { kind: 'info' })
    void follow(latest).then(showResult)
  }

  async function syncContact() {
    const { jobPending, jobStarted } = langDoc.eCommunication.contact.syncModal
    const latest = await latestJob()
    if (!latest) return
    if (latest.pending) return showProgress(jobPending, latest)
    if (!latest.notified) return void showResult(latest)
    if ((await whileLoading(syncContacts)) === undefined) return
    noteSync()
    showProgress(jobStarted, latest)
  }

  /** The result of a synchronisation comes first, in its own words. Then the user can choose a file. */
  async function showImportContact() {
    const latest = await latestJob()
    if (!latest) return
    if (latest.notified || !isSync()) return void showImport(latest)
    if (latest.pending) return showProgress(langDoc.eCommunication.contact.syncModal.jobPending, latest)
    void showResult(latest)
    if (!latest.status?.failList.length) void showImport({ ...latest, notified: true })
  }

  /** Switches the automatic synchronisation with the organisation's customer system. */
  const syncCRMContacts = computed({
    get: () => !!sender.value?.profile?.syncCRMContacts,
    set: on => void toggleSettings(on),
  })

  const showSync = (on: boolean) =>
    (sender.value = { ...sender.value, profile: { ...sender.value!.profile, syncCRMContacts: on } })

  const saveSync = changesInTurn(async (on: boolean) => {
    // Another page may have changed the profile meanwhile.
    const now = await getProfile()
    return now && setProfile({ ...now.profile, syncCRMContacts: on })
  })

  async function toggleSettings(on: boolean) {
    const { success, failed } = langDoc.eCommunication.profile.feedback.syncCRMContactsToggle
    showSync(on)
    const answer = await saveSync(on)
    if (answer?.success) return showToast(success, { kind: 'success' })
    showSync(!on)
    if (answer) await showAlert(failed)
  }

  return { sender, showImportContact, syncContact, syncCRMContacts }
}
