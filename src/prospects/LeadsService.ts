import { ref, watch } from 'vue'
import { local } from '@/platform/storage'
import * as http from '@/session/http'
import { user } from '@/session/UserData'
import { targetFor } from './leadTargets'
import type { Lead, LeadStatus, OfferLead, SocialInteraction } from './records'

/** Every lead but the passed ones, the newest first; nothing before they have come. */
export const leads = ref<Lead[]>()
/** When they came. */
let date: Date | undefined

/** The list that was made last of one kind of leads; the screens of a single lead are given its place there. */
export const leadByType = ref<Lead[]>([])

watch(
  () => user.settings.uuid,
  () => {
    leads.value = undefined
    leadByType.value = []
  },
  { flush: 'sync' },
)

const dayOf = (moment: Date) => moment.toISOString().slice(0, 10)
const timeOf = (moment: Date) => moment.toISOString().slice(11, 19)
const SEARCHED_AT = '09:00:00'

/** The service looks for leads every day at the same time, by UTC: older ones are out of date then. */
export const isUpdatedLeads = (now = new Date()) =>
  !!date && dayOf(date) === dayOf(now) && (timeOf(date) > SEARCHED_AT || timeOf(now) < SEARCHED_AT)

const MOST_CARDS = 10

/** All leads that are still to be decided on. */
export const newLeads = () => leads.value?.filter(({ status }) => status === 'N' || user.settings.demo) ?? []

function leadsOf(kind: string, completed: boolean): Lead[] {
  const statuses: LeadStatus[] = kind === 'Completed' ? ['C'] : completed ? ['A', 'C'] : ['A']
  const isOfKind = ({ type }: Lead) => ['Pending', 'Completed', type].includes(kind)
  return (leadByType.value = leads.value!.filter(lead => statuses.includes(lead.status) && isOfKind(lead)))
}

export const leadWith = (id: string) => leads.value?.find(lead => lead.id === id)

const readKey = 'readLeads'
const MOST_READ = 500
const readLeads = () => local.read<string[]>(readKey) ?? []

/** The service calls a lead new until something is done about it; whoever has read it sees that no longer. */
export function markAsRead(lead: Lead) {
  if (!lead.isNew) return
  lead.isNew = false
  local.write(readKey, [...readLeads(), lead.id].slice(-MOST_READ))
}

/** Changes that the server hasn't heard of yet. */
const changes = new Set<Promise<unknown>>()

/**
 * The next new leads, always as the server has them now, or the kept ones of a kind: "Pending", "Completed" or a type
 * of leads. Answers nothing when they can't be had.
 */
export async function getLeads2(isNew: boolean, kind?: string, completed = false): Promise<Lead[] | undefined> {
  if (isNew || !leads.value?.length || !isUpdatedLeads()) {
    await Promise.all(changes)
    const answer = await http.get<Lead[]>('/getLeads')
    if (!Array.isArray(answer)) return undefined
    const read = new Set(readLeads())
    leads.value = answer.reverse()
    for (const lead of leads.value) if (read.has(lead.id)) lead.isNew = false
    date = new Date()
    leadByType.value = leadByType.value.map(lead => leadWith(lead.id) ?? lead)
  }
  return isNew || !kind ? newLeads().slice(0, MOST_CARDS) : leadsOf(kind, completed)
}

/** For the page of a single lead: when it is the first one, as after a reload, nothing has asked for the leads. */
export async function bringLeads() {
  if (!leads.value) await getLeads2(false)
}

/** The lead at a place of the last list of one kind. */
export const get = (position: number | string): Lead | undefined => leadByType.value[Number(position)]

/** Tells the server of a change, and says whether it has heard. If not, the next list is asked of it. */
function tell(change: { lid: string; status: string; name?: string; company?: string }): Promise<boolean> {
  const told = http.get('/setlead', change).then(answer => {
    if (answer === undefined) date = undefined
    changes.delete(told)
    return answer !== undefined
  })
  changes.add(told)
  return told
}

/**
 * Keeps, completes or passes a lead; with the key of somebody whom it names, notes that they have been engaged. Says
 * whether the server knows.
 */
export async function setLeadStatus(lid: string, status: LeadStatus | 'TC', name?: string): Promise<boolean> {
  const lead = leadWith(lid)
  if (status === 'D') leads.value = leads.value?.filter(other => other !== lead)
  else if (lead && name !== undefined) {
    const target = targetFor(lead, name)
    if (target.complete) return true
    target.complete = 'TC'
    lead.isNew = false
  } else if (lead) Object.assign(lead, { status }, status !== 'A' && { isNew: false })
  return tell({ lid, status, name })
}

/** Notes where somebody works whom a lead names. */
export function setCompany(lid: string, name: string, company: string) {
  const lead = leadWith(lid)
  if (lead) targetFor(lead, name).company = company
  void tell({ lid, status: 'changeComp', name, company })
}

/** Has the first leads looked for near places that are new. */
export const setUpLeads = () => http.get('/addleads')

/** Hands somebody over to the organisation's CRM: the nth person of a lead, or the only one. Says whether it took them. */
export const syncLead = (id: string, pos: number | '') =>
  http.post<{ synced?: boolean }>('/syncLead', undefined, { params: { id, pos } })

/** Who has taken up an offer within a range of days ("yyyy-MM-dd"), the first one first. */
export const getOfferLeads = (start: string, end: string) =>
  http.get<OfferLead[]>('/getOfferLeads', {
    sd: new Date(`${start}T00:00:00.000`).toISOString(),
    ed: new Date(`${end}T23:59:59.999`).toISOString(),
  })

/** What people have said to the person's posts within a range of days: the dismissed ones ("t"), or the others. */
export const getSocialInteractionsLeads = (sd: string, ed: string, getDismissed: 't' | 'f') =>
  http.get<{ items: SocialInteraction[] }>('/getSocialInteractionsLeads', { sd, ed, getDismissed })
