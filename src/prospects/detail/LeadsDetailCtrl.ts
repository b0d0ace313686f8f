/*
 * Prepares one kept lead for display and carries out what the user does with it: completing,
 * deleting, engaging and syncing. `useLead` supplies the lead, and the text, people and companies
 * are computed from it, so they follow its changes. The actions go through `LeadsService` and,
 * where needed, lead on to another page. Opening a lead that is found marks it as read.
 */
import { computed, ref } from 'vue'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { go, goInstead, notePage } from '@/session/navigation'
import { user } from '@/session/UserData'
import ArticleModal from '@/ui/dialogs/ArticleModal.vue'
import { openModal } from '@/ui/dialogs/modals'
import { truncateText } from '@/ui/format/texts'
import * as LeadsService from '../LeadsService'
import { escapeKey, targetFor, targetOf } from '../leadTargets'
import type { FilterCode } from '../workbench/WorkBenchCtrl'
import { linesAbout, passagesAbout } from './mentions'
import { useLead } from './useLead'

const SHORT_TEXT = 250
const MOST_COMPANIES = 3

/** A person or company in the news of a lead. */
export interface Target {
  name: string
  pic?: string
  /** The place in the list; "" when the lead is about one person. `syncLead` needs it. */
  pos: number | ''
  /** How many lines of the news mention them. */
  mentions: number
  isEngaged: boolean
  isSynced: boolean
}

/** A kept lead: its news, and its people and companies. */
export function LeadsDetailCtrl(lid: string) {
  const lead = useLead(lid)
  if (lead.value) LeadsService.markAsRead(lead.value)
  const crmEnabled = computed(() => !!user.settings.entTools?.crmEnabled)
  const isCompleted = computed(() => lead.value?.status === 'C')

  const detailShowAll = ref(false)
  const isLong = computed(() => (lead.value?.detail?.length ?? 0) > SHORT_TEXT)
  const text = computed(() => {
    // Line breaks are unified before the cut, so "\r\n" takes up one of the 250 characters and not
    // two.
    const detail = lead.value?.detail?.replace(/\r\n?/g, '\n')
    return detailShowAll.value ? detail : truncateText(SHORT_TEXT, detail)
  })

  function targetWith(name: string, pos: number | ''): Target {
    const { complete, synced } = targetOf(lead.value!, name) ?? {}
    // When the lead is about one person, its lines aren't searched and the count is 0.
    const mentions = lead.value!.name ? 0 : linesAbout(lead.value!, name).length
    // "TC" is the status that `LeadsDetailShareCtrl` sets for a name when its page opens.
    return { name, pos, mentions, isEngaged: complete === 'TC', isSynced: !!synced }
  }
  const people = computed(() => {
    const { image, name, people = [] } = lead.value ?? {}
    // `map` passes the index as the second argument, which becomes `pos`. A lead with a name of
    // its own gives a single target with "" instead.
    return name ? [{ ...targetWith(name, ''), pic: image }] : people.map(targetWith)
  })
  const companies = computed(() => lead.value?.companies?.slice(0, MOST_COMPANIES).map(targetWith) ?? [])

  async function setLeadStatus() {
    // Noted before the request, so that a user who has moved on meanwhile isn't pulled back to the
    // list.
    const isHere = notePage()
    const isSaved = await LeadsService.setLeadStatus(lead.value!, isCompleted.value ? 'A' : 'C')
    // A failed save alone changes nothing here; the page is left if the lead is also gone from the
    // service.
    const isDeletedElsewhere = !isSaved && !LeadsService.leadWith(lid)
    if (isDeletedElsewhere && isHere()) await goInstead('main.prospects.leads')
  }

  async function deleteLead() {
    const { deleteLead, deleteLeadQuestion } = langDoc.detail
    const { btnCancel, btnOk } = langDoc.controller
    if (!(await confirmAlert(deleteLead, deleteLeadQuestion, noOrYes(btnCancel, btnOk, 'button-danger')))) return
    // Read before the deletion, because `isCompleted` depends on the status that is about to
    // change. The user returns to the list that the lead was in.
    const filter: FilterCode = isCompleted.value ? 'Completed' : 'Pending'
    const isDeleted = await whileLoading(() => LeadsService.setLeadStatus(lead.value!, 'D'))
    if (isDeleted) await goInstead('main.prospects.leads', { filter })
  }

  const engageLead = (leadName: string) => go('main.share', { lid, leadName })

  async function contentSnippet(name: string) {
    const text = passagesAbout(lead.value!, name)
    if (await openModal(ArticleModal, { title: name, text })) await engageLead(name)
  }

  async function syncLead(name: string, pos: number | '') {
    const answer = await LeadsService.syncLead(lid, name, pos)
    // No answer leaves the flag as it was, whereas an answer of "not synced" is stored and shown
    // as an error.
    if (!answer) return
    targetFor(lead.value!, escapeKey(name)).synced = answer.synced
    if (!answer.synced) await showAlert(langDoc.detail.syncFailed, 'OK', langDoc.sharedTerms.error)
  }

  return {
    lead,
    crmEnabled,
    isCompleted,
    text,
    hasMore: computed(() => isLong.value && !detailShowAll.value),
    // Works one way: once the whole text is shown, `hasMore` turns false and nothing here shortens
    // it again.
    showDetail: () => (detailShowAll.value = true),
    people,
    companies,
    setLeadStatus,
    deleteLead,
    engageLead,
    contentSnippet,
    syncLead,
  }
}
