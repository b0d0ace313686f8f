import { computed, shallowRef } from 'vue'
import { notTwice } from '@/platform/notTwice'
import { showAlert } from '@/session/alerts'
import { currentLang, langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { openModal } from '@/ui/dialogs/modals'
import { showToast } from '@/ui/messages/toasts'
import { getProfile, importStatus, setProfile, syncContacts } from '../ECommunicationData'
import type { ContactJobStatus, SenderProfile } from '../records'
import { acknowledgeJob, isSync, noteSync, useContactJob } from './useContactJob'

/** Where contacts come from beside the person's own typing. `changed`: there may be others now. */
export function useContactSources(changed: () => unknown) {
  const { follow, stop } = useContactJob()
  const sender = shallowRef<SenderProfile>()
  void getProfile().then(profile => (sender.value = profile))

  /** What the organisation says about files, in the person's language. */
  function customContactImportMessaging() {
    const given = sender.value?.default?.contactImportMessaging
    return typeof given === 'string' ? given : given?.find(({ lang }) => lang === currentLang())?.value
  }

  async function showImport(latest: ContactJobStatus) {
    stop()
    const message = customContactImportMessaging()
    const hasImported = await openModal(() => import('./import/ImportModal.vue'), { latest, message })
    if (!hasImported) return
    await follow()
    changed()
  }

  /** How it stands with the latest job, if that can be told. */
  async function latestJob() {
    const latest = await whileLoading(() => importStatus())
    if (latest && !latest.success) void showAlert(langDoc.eCommunication.contact.syncModal.jobFailed)
    return latest?.success ? latest : undefined
  }

  /** What went wrong is listed row by row; for the rest a word is enough. */
  function tellEnd(ended: ContactJobStatus) {
    changed()
    if (ended.status?.failList.length) return showImport(ended)
    void acknowledgeJob()
    const { jobCompleted, jobFailed } = langDoc.eCommunication.contact.syncModal
    return ended.processed ? showToast(jobCompleted, { kind: 'success' }) : showAlert(jobFailed)
  }

  function tellProgress(words: string) {
    showToast(words, { kind: 'info' })
    void follow().then(tellEnd)
  }

  const syncContact = notTwice(async () => {
    const { jobPending, jobStarted } = langDoc.eCommunication.contact.syncModal
    const latest = await latestJob()
    if (!latest) return
    if (latest.pending) return tellProgress(jobPending)
    if (!latest.notified) return void tellEnd(latest)
    if ((await whileLoading(syncContacts)) === undefined) return
    noteSync()
    tellProgress(jobStarted)
  })

  /** A synchronisation is not taken for an import: it is told in its own words, and then there is room for a file. */
  const showImportContact = notTwice(async () => {
    const latest = await latestJob()
    if (!latest) return
    if (latest.notified || !isSync()) return void showImport(latest)
    if (latest.pending) return tellProgress(langDoc.eCommunication.contact.syncModal.jobPending)
    void tellEnd(latest)
    if (!latest.status?.failList.length) void showImport({ ...latest, notified: true })
  })

  /** Whether contacts come from the organisation's customer system by themselves. */
  const syncCRMContacts = computed({
    get: () => !!sender.value?.profile?.syncCRMContacts,
    set: on => void toggleSettings(on),
  })

  async function toggleSettings(on: boolean) {
    const { success, failed } = langDoc.eCommunication.profile.feedback.syncCRMContactsToggle
    const before = sender.value!
    const profile = { ...before.profile, syncCRMContacts: on }
    sender.value = { ...before, profile }
    const answer = await setProfile(profile)
    if (answer?.success) return showToast(success, { kind: 'success' })
    sender.value = before
    if (answer) await showAlert(failed)
  }

  return { sender, showImportContact, syncContact, syncCRMContacts }
}
