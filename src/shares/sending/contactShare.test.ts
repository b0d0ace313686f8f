/*
 * Makes links for a contact or a device on a test server and reads the lists again to see what has
 * been kept. Lost answers and a broken connection are set by path, to follow the search for a link
 * that the page has heard nothing of. The last test looks only at the form that would be sent.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { Share } from '@/articles/types/Share'
import { allTexts, setInitLang } from '@/session/LangService'
import { loadSettings } from '@/session/UserData'
import { disconnect, loseAnswers, reconnect, requests, signInAs } from '@server/testing'
import { getShares, history, removeContactShare } from '../ShareArticleService'
import { addContactShare, type ContactShareKind } from './contactShare'
import { filesToSend, toForm } from './request'

beforeEach(async () => {
  await setInitLang()
  await allTexts()
  await signInAs('member')
  await loadSettings()
})

const card: Share = { auid: '1', Link: 'https://a.example', shared: true, sURL: 'former', comment: 'Read this.' }

test.each<[ContactShareKind, string]>([
  ['generateDirectLink', 'd'],
  ['contactShare', 'c'],
])('%s makes a new link, which can be removed', async (kind, prefix) => {
  const made = (await addContactShare(card, kind, { contactguid: 'c-7' }))!
  expect(made.sURL).toMatch(new RegExp(`^${prefix}\\w{6}$`))
  // The returned id starts with `c` or `d`, which the history doesn't have: `d` and six characters
  // there are the six alone here.
  const kept = () => history.value.find(({ sURL }) => sURL === made.sURL!.slice(1))
  await getShares()
  expect(kept()).toMatchObject({ shared: true, [kind]: true, contactguid: 'c-7', comment: 'Read this.' })
  await removeContactShare(made.sURL!)
  await getShares()
  expect(kept()).toBeUndefined()
})

test('a link whose answer got lost is found; without a connection, it is deleted later', async () => {
  const countLinks = async () => {
    await getShares()
    return history.value.filter(({ Link }) => Link === card.Link).length
  }
  loseAnswers(path => path === '/addShare')
  expect((await addContactShare(card, 'shareByEmail'))!.sURL).toMatch(/^d\w{6}$/)
  expect(await countLinks()).toBe(1)

  // Now the search for the lost link fails as well, so the call returns nothing and leaves a later
  // search to delete the link.
  disconnect(path => path === '/getShares' || path === '/deployment.js')
  expect(await addContactShare(card, 'shareByEmail')).toBeUndefined()
  reconnect()
  window.dispatchEvent(new Event('online'))
  await vi.waitFor(() => expect(requests).toContain('GET /removeContactShare'))
  // The link from the first call stays, because its id was noted as received and the search passes
  // over such ids.
  expect(await countLinks()).toBe(1)
})

const named = (...names: string[]) => names.map(name => new File(['…'], name))

// Names are joined with commas, so spaces and commas within a name are dropped. A document next to
// a picture is sent alone.
test.each([
  [named(), 'article file', null],
  [named('a b.png', 'c.png'), 'article file file originalNameArr', 'ab.png,c.png'],
  [named('a.png', 'Q3 report, final.pdf'), 'article file originalNameArr', 'Q3reportfinal.pdf'],
])('a share is sent with all its pictures, or with one document', (files, parts, names) => {
  const form = toForm(card, filesToSend(files))
  expect([...form.keys()].join(' ')).toBe(parts)
  expect(form.get('originalNameArr')).toBe(names)
})
