/*
 * Keeps mailing lists as sets of contact ids and shows the client only their size. Creating and
 * editing first check that the name is free, then drop members who no longer exist, and write the
 * result into the stored list itself. Single lists are read and edited by alias but deleted by id.
 */
import type { MailingList } from '@/email/records'
import * as is from '../../is'
import { bodyOf } from '../../request'
import { area, type Call } from '../../world'
import { audienceOf, comparable, itemsWithIds, listNamed, type StoredList } from './audience'
import { campaignsOf } from './campaigns'

/** Mailing lists of contacts. */
export const mailingLists = area()

export const listRow = ({ members, ...list }: StoredList): MailingList => ({ ...list, memberCount: members.size })

const answerLists = (c: Call, term = '') => {
  // Name and term both go through comparable, as in the check for duplicates, so both treat the
  // same names as equal.
  const found = [...audienceOf(c).lists.values()].filter(({ name }) => comparable(name).includes(comparable(term)))
  return c.json({ result: found.map(listRow), total: found.length })
}

mailingLists.get('/e-communication/lists', c => answerLists(c))
mailingLists.get('/e-communication/lists/search/:term', c => answerLists(c, c.req.param('term')))

const listAt = (c: Call) => [...audienceOf(c).lists.values()].find(({ alias }) => alias === c.req.param('alias'))

mailingLists.get('/e-communication/list/:alias', c => {
  const list = listAt(c)
  return list ? c.json(listRow(list)) : c.body('')
})

mailingLists.get('/e-communication/list/:alias/selected', c =>
  c.json({ result: itemsWithIds(audienceOf(c).contacts, listAt(c)?.members ?? []) }),
)

/**
 * The list being edited is passed as except, so that it can keep its own name.
 */
const hasName = (c: Call, name: string, except?: StoredList) =>
  [...audienceOf(c).lists.values()].some(list => list !== except && comparable(list.name) === comparable(name))

/** Leaves out contacts that were deleted while the user edited the list. */
const existing = (c: Call, members: number[]) =>
  new Set(itemsWithIds(audienceOf(c).contacts, members).map(({ id }) => id))

/** What the user enters for a list. */
const listFields = { name: is.text, description: is.text, isPublished: is.flag, members: is.listOf(is.number) }

mailingLists.post('/e-communication/list/create', async c => {
  const { members, ...form } = await bodyOf(c, listFields)
  if (hasName(c, form.name)) return c.json({ duplicate: true })
  // listNamed supplies the stored list, and the form is written into that same object, so nothing
  // has to be stored afterwards.
  Object.assign(listNamed(c, form.name), form, { members: existing(c, members) })
  return c.json({ success: true })
})

mailingLists.post('/e-communication/list/:id/:alias/edit', async c => {
  const list = listAt(c)
  const { members, ...form } = await bodyOf(c, listFields)
  if (!list) return c.json({ success: false })
  if (hasName(c, form.name, list)) return c.json({ duplicate: true })
  // The form has neither id nor alias, so a renamed list keeps both, and plans that refer to it
  // still find it.
  Object.assign(list, form, { members: existing(c, members) })
  return c.json({ success: true })
})

/** A deleted list gets no more e-mails. */
mailingLists.delete('/e-communication/list/:id/delete', c => {
  // The id is text in the path but a number as the key of the map. A plan whose last list is
  // removed stays, with its contacts. success is false if no list had the id.
  const id = Number(c.req.param('id'))
  const { sendings, subscriptions } = campaignsOf(c)
  for (const plan of [...sendings.values(), ...subscriptions.values()])
    plan.segments = plan.segments.filter(list => Number(list) !== id)
  return c.json({ success: audienceOf(c).lists.delete(id) })
})
