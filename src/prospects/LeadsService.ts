import { ref, watch } from 'vue'
import { onReturn } from '@/platform/onReturn'
import { local } from '@/platform/storage'
import { showAlert } from '@/session/alerts'
import { upToDate } from '@/session/changes'
import * as http from '@/session/http'
import { langDoc } from '@/session/LangService'
import { findNow, inTurnFor } from '@/session/meanwhile'
import { user } from '@/session/UserData'
import { workingCopy } from '@/session/workingCopy'
import { targetFor, targetOf } from './leadTargets'
import type { Lead, LeadStatus, OfferLead, SocialInteraction } from './records'

/** All leads except the passed ones, the newest first; nothing before they are loaded. */
export const leads = ref<Lead[]>()
let loadedAt: Date | undefined
// Something may have been decided on the phone meanwhile.
onReturn(() => (loadedAt = undefined))

watch(
  () => user.settings.uuid,
  () => (leads.value = undefined),
  { flush: 'sync' },
)

const dayOf = (moment: Date) => moment.toISOString().slice(0, 10)
const timeOf = (moment: Date) => moment.toISOString().slice(11, 19)
/** The server looks for new leads every day at this time (UTC). */
const SEARCHED_AT = '09:00:00'

export const isUpdatedLeads = (now = new Date()) =>
  !!loadedAt && dayOf(loadedAt) === dayOf(now) && (timeOf(loadedAt) > SEARCHED_AT || timeOf(now) < SEARCHED_AT)

const MOST_CARDS = 10

/** The leads that the user still has to keep or pass. */
export const newLeads = () => leads.value?.filter(({ status }) => status === 'N' || user.settings.demo) ?? []

export function leadsOf(kind: string, completed = false): Lead[] {
  const statuses: LeadStatus[] = kind === 'Completed' ? ['C'] : completed ? ['A', 'C'] : ['A']
  const isOfKind = ({ type }: Lead) => ['Pending', 'Completed', type].includes(kind)
  return leads.value?.filter(lead => statuses.includes(lead.status) && isOfKind(lead)) ?? []
}

export const leadWith = (id: string) => leads.value?.find(lead => lead.id === id)

const readKey = 'readLeads'
const MOST_READ = 500
const readLeads = () => local.read<string[]>(readKey) ?? []

/** To the server, a lead stays new until the user does something about it; to the user, until they read it. */
export function markAsRead(lead: Lead) {
  if (!lead.isNew) return
  lead.isNew = false
  local.write(readKey, [...readLeads(), lead.id].slice(-MOST_READ))
}

async function fetchLeads(options?: http.RequestOptions): Promise<Lead[] | undefined> {
  const answer = await http.get<Lead[]>('/getLeads', undefined, options)
  return Array.isArray(answer) ? answer : undefined
}

async function loadLeads(options?: http.RequestOptions): Promise<boolean> {
  const answer = await upToDate(() => fetchLeads(options))
  if (!answer) return false
  const read = new Set(readLeads())
  leads.value = answer.reverse()
  for (const lead of leads.value) if (read.has(lead.id)) lead.isNew = false
  loadedAt = new Date()
  return true
}

/**
 * The next new leads, always fresh from the server, or the kept ones of a kind: "Pending", "Completed" or a type of
 * leads. Answers nothing when the request fails.
 */
export async function getLeads2(isNew: boolean, kind?: string, completed = false): Promise<Lead[] | undefined> {
  const isCurrent = !isNew && leads.value?.length && isUpdatedLeads()
  if (!isCurrent && !(await loadLeads())) return undefined
  return isNew || !kind ? newLeads().slice(0, MOST_CARDS) : leadsOf(kind, completed)
}

/** The page of a lead needs the leads also when it is the first page, as after a reload. */
export async function bringLeads() {
  if (!leads.value) await getLeads2(false)
}

type Change = { lid: string; status: LeadStatus | 'TC' | 'changeComp'; name?: string; company?: string }

function isMade({ company, lid, name, status }: Change, leads?: Lead[]): boolean {
  if (!leads) return false
  const lead = leads.find(({ id }) => id === lid)
  if (status === 'D') return !lead
  if (name === undefined) return lead?.status === status
  const target = lead?.targets?.[name]
  return status === 'TC' ? target?.complete === status : target?.company === company
}

/** What a lead is now: the user may have kept or passed it on another page or device. */
const findLeadNow = ({ id, status }: Lead) =>
  findNow({
    name: `lead ${id}`,
    async read() {
      const answer = await fetchLeads({ inPassing: true })
      return answer && (answer.find(lead => lead.id === id) ?? null)
    },
    isSame: now => now.status === status,
  })

/**
 * Answers whether the server has the change. If not, the leads become those of the server. When these can't be read, the
 * lead is as it was `before`.
 */
async function save(change: Change, before?: Lead): Promise<boolean> {
  let now: Awaited<ReturnType<typeof findLeadNow>>
  const findLost = async () => isMade(change, await fetchLeads({ quiet: true })) || undefined
  const isSaved = await inTurnFor(`lead ${change.lid}`, async () => {
    if (before && change.name === undefined) {
      now = await findLeadNow(before)
      if (now?.is !== 'same') return false
    }
    return (await http.get('/setlead', change, { inPassing: true, findLost })) !== undefined
  })
  if (isSaved) return true
  loadedAt = undefined
  if (await loadLeads({ quiet: true })) {
    if (isMade(change, leads.value)) return true
  } else if (before) leads.value = leads.value?.map(lead => (lead.id === before.id ? before : lead))
  if (now && now.is !== 'same') void showAlert(langDoc.leads[now.is === 'gone' ? 'gone' : 'kept'])
  return false
}

/**
 * Keeps ("A"), completes ("C") or passes ("D") a lead. "TC" notes that the user engaged a person or company in its news;
 * `name` is their key in `targets`. `shown` is the lead as the user sees it: the list may have loaded again since. Answers
 * like `save`.
 */
export async function setLeadStatus(shown: Lead, status: LeadStatus | 'TC', name?: string): Promise<boolean> {
  const before = workingCopy(shown)
  const lead = leadWith(shown.id)
  if (status === 'D') leads.value = leads.value?.filter(other => other !== lead)
  else if (lead && name !== undefined) {
    const target = targetFor(lead, name)
    if (target.complete) return true
    target.complete = 'TC'
    lead.isNew = false
  } else if (lead) Object.assign(lead, { status }, status !== 'A' && { isNew: false })
  return save({ lid: shown.id, status, name }, before)
}

/** Notes where a person in the news of a lead works; `name` is their key in `targets`. */
export function setCompany(lid: string, name: string, company: string) {
  const lead = leadWith(lid)
  const before = lead && workingCopy(lead)
  if (lead) targetFor(lead, name).company = company
  void save({ lid, status: 'changeComp', name, company }, before)
}

/** Lets the server look for the first leads near newly added places. */
export const setUpLeads = () => http.get('/addleads')

/** Adds a person of a lead to the organisation's CRM: `pos` is their place in `people`, or "" when there is only one. */
export const syncLead = (id: string, name: string, pos: number | '') =>
  http.post<{ synced?: boolean }>('/syncLead', undefined, {
    params: { id, pos },
    inPassing: true,
    wantsRecord: true,
    async findLost() {
      const lead = (await loadLeads({ quiet: true })) ? leadWith(id) : undefined
      const target = lead && targetOf(lead, name)
      return target?.synced ? target : undefined
    },
  })

/** People who took up an offer between two days ("yyyy-MM-dd"), the earliest first. */
export const getOfferLeads = (start: string, end: string) =>
  http.get<OfferLead[]>('/getOfferLeads', {
    sd: new Date(`${start}T00:00:00.000`).toISOString(),
    ed: new Date(`${end}T23:59:59.999`).toISOString(),
  })

/** Reactions to the user's posts between two days: those of dismissed people ("t"), or of the others. */
export const getSocialInteractionsLeads = (sd: string, ed: string, getDismissed: 't' | 'f') =>
  http.get<{ items: SocialInteraction[] }>('/getSocialInteractionsLeads', { sd, ed, getDismissed })
