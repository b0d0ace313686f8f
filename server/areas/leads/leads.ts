/*
 * Keeps a list of sample leads for each account and serves it to the client. The list starts with
 * seven leads in the first place plus eight for each distinct place, and search adds eight more
 * whenever a place turns up that it has not seen. The routes read and change this one list, so a
 * status set or a lead removed in one request shows in the next /getLeads. The sample pages look
 * leads up in the same list, and /sample/leads fills it in bulk.
 */
import { html } from 'hono/html'
import { escapeKey, targetFor } from '@/prospects/leadTargets'
import type { Lead } from '@/prospects/records'
import type { FoundLocation } from '@/session/types/UserSettings'
import { needs } from '../../guard'
import { answerPage } from '../../page'
import { numberIn } from '../../request'
import { frenchStories } from '../../sample/leads/frenchStories'
import { writeLead } from '../../sample/leads/leads'
import { englishStories, type Stories, type Story } from '../../sample/leads/stories'
import { languageOf } from '../../sample/person'
import { textsFor } from '../../texts'
import { accountOf, area, originOf, perAccount, settingsOf, type Call } from '../../world'
import { extraEngagers } from './engagers'

/** News about people near the user's places. */
export const leads = area()

const NEW_IN_A_PLACE = 8

interface Found {
  stories: Stories
  /** Passed leads are removed. */
  leads: Lead[]
  /**
   * The next number for writeLead. It only goes up, also when leads are removed, so it can't be
   * replaced by the length of the list.
   */
  written: number
  /** The places that were searched already. */
  places: Set<string>
}

/**
 * Without a place the list stays empty and no place counts as searched, so a later /addleads can
 * still fill it. With two distinct places it starts with 7 + 2 × 8 = 23 leads.
 */
const leadsOf = perAccount(({ settings: { disObj, locations = [] } }) => {
  const stories = disObj?.lang === 'fr' ? frenchStories : englishStories
  const found: Found = { stories, leads: [], written: 0, places: new Set() }
  const [home] = locations
  if (!home) return found
  const { conversation, introduction, news } = stories
  const completed = [news[3], news[0]]
  const kept = [news[6], news[1], news[2], introduction, conversation]
  for (const story of [...completed, ...kept])
    Object.assign(find(found, home, story), { status: completed.includes(story) ? 'C' : 'A', isNew: false })
  search(found, locations)
  return found
})

/**
 * The returned lead is the very object in the list, so callers can set its status afterwards.
 */
function find(found: Found, { _id }: FoundLocation, story?: Story) {
  const lead = writeLead(found.written++, _id, found.stories, story)
  found.leads.push(lead)
  return lead
}

/** Finds the first leads of new places. */
function search(found: Found, locations: FoundLocation[]) {
  for (const location of locations) {
    const { city, state } = location._id
    // A place is searched once per account. That makes /addleads repeatable: it adds nothing
    // unless the settings have gained a place.
    if (found.places.has(city + state)) continue
    found.places.add(city + state)
    for (let n = 0; n < NEW_IN_A_PLACE; n++) find(found, location)
  }
}

// Hono runs matching handlers in the order of registration, so this check has to stand before the
// routes that it covers.
leads.use(
  '/:call{getLeads|addleads|setlead|syncLead}',
  needs(c => settingsOf(c).prospect),
)

const titles = {
  HNW: 'HNWTransaction',
  EJC: 'executiveJobChange',
  EF: 'HNWActivity',
  EI: 'executiveIntro',
  LIFE: 'activeConversation',
} as const

/**
 * An amount of "2.5" becomes "2,5 M$" in French and "$2.5 million" otherwise.
 */
const millions = (c: Call, amount: string) =>
  languageOf(accountOf(c)) === 'fr' ? `${amount.replace('.', ',')} M$` : `$${amount} million`

leads.get('/getLeads', c => {
  const texts = textsFor(c).workBench
  const origin = originOf(c)
  // Fills in a copy, so the stored lead keeps its bare amount and the texts follow the language of
  // each request. A lead without detail gets no link, as its news page would have nothing to show.
  const complete = (lead: Lead): Lead => ({
    ...lead,
    typeTitle: texts[titles[lead.disType]],
    transAmt: lead.transAmt && millions(c, lead.transAmt),
    url: lead.detail && `${origin}/sample/news/${lead.id}`,
  })
  return c.json(leadsOf(c).leads.map(complete))
})

leads.get('/addleads', c => {
  search(leadsOf(c), settingsOf(c).locations ?? [])
  return c.json({})
})

const leadWith = (c: Call, id: string | undefined) => leadsOf(c).leads.find(lead => lead.id === id)

leads.get('/setlead', c => {
  const { company, lid, name, status } = c.req.query()
  const lead = leadWith(c, lid)
  if (!lead) return c.json({})

  if (status === 'D') leadsOf(c).leads.splice(leadsOf(c).leads.indexOf(lead), 1)
  else if (status === 'A') lead.status = status
  else if (status === 'C') Object.assign(lead, { status, isNew: false })
  else {
    // Any other status concerns one name within the lead. The client sends that name in its
    // escaped form, so the known names are escaped before comparing; an unknown name changes
    // nothing.
    const names = [lead.name ?? '', ...(lead.people ?? []), ...(lead.companies ?? [])]
    if (!name || !names.some(known => escapeKey(known) === name)) return c.json({})
    const target = targetFor(lead, name)
    if (status === 'changeComp') target.company = company
    else {
      target.complete = 'TC'
      lead.isNew = false
    }
  }
  return c.json({})
})

/** The CRM refuses leads without a company. */
leads.post('/syncLead', c => {
  // The lead's own name goes first; otherwise `pos` is an index into its people. A missing `pos`
  // becomes NaN, finds nobody and ends in `synced: false`.
  const lead = leadWith(c, c.req.query('id'))
  const name = lead?.name ?? lead?.people?.[Number(c.req.query('pos'))]
  if (!lead || !name || !settingsOf(c).entTools?.crmEnabled) return c.json({ synced: false })
  const synced = !!lead.companies?.length
  targetFor(lead, escapeKey(name)).synced = synced
  return c.json({ synced })
})

leads.get('/sample/news/:id', c => {
  const lead = leadWith(c, c.req.param('id'))
  if (!lead) return c.notFound()
  return answerPage(c, lead.title!, html`${lead.detail!.split('\n').map(line => html`<p>${line}</p>`)}`)
})

/** Stands in for a search on another site. */
leads.get('/sample/research/:site/*', c => {
  const { site } = c.req.param()
  const asked = Object.entries(c.req.query()).map(([key, value]) => html`<p>${key}: ${value}</p>`)
  return answerPage(
    c,
    'Research',
    html`<p>This page stands in for another site (${site}).</p>
      ${asked}`,
  )
})

/** Adds many leads, to test the screens: `/sample/leads?many=1000`. */
leads.get('/sample/leads', c => {
  const many = numberIn(c, 'many', [0, 1000])
  const status = c.req.query('kept') === 't' ? 'A' : 'N'
  const { locations = [] } = settingsOf(c)
  // Takes the places in turn: with three places, leads 0 to 4 go to places 0, 1, 2, 0 and 1. The
  // check on the length ends the loop at once when there are no places.
  for (let n = 0; n < many && locations.length; n++) find(leadsOf(c), locations[n % locations.length]!).status = status
  extraEngagers(c).size = many
  return c.redirect('/')
})
