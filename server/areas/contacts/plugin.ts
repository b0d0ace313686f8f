/*
 * Serves a sample page with the plug-in in a frame, and the script that gives the plug-in its
 * data. The name of the chosen page travels along: from the query of `/sample/plugin` into the
 * frame's address, and from there, as the referrer, to `/plugin.js`, which looks it up in `pages`.
 * For signed-in users `remember` also changes the lists in the contacts area, so the new tab finds
 * the same contact or article there.
 */
import { html } from 'hono/html'
import type { PluginContact } from '@/prospects/contacts/records'
import { answerPage } from '../../page'
import { area, type Call } from '../../world'
import { libraryFor } from '../content/library'
import { analyse, contactsOf, isSamePerson, pluginPages } from './contacts'

/** The browser plug-in, and sample pages to open it on. */
export const plugin = area()

const profile = 'https://www.linkedin.com/in/paul-weiss'

interface Page {
  title: string
  shows: string
  contact: (c: Call) => PluginContact
}

/**
 * `analyse` makes up the same interests for the same address, so what the plug-in shows agrees
 * with what `remember` stores in a separate call.
 */
const visited = (c: Call): PluginContact => ({
  data: { ...analyse(c, profile), cguid: 'c-visited', cType: 'prospect' },
})

/**
 * The keys are the values of `page` in the addresses, both of the sample page and of the frame.
 */
const pages: Record<string, Page> = {
  profile: {
    title: 'The profile of Paul Weiss',
    shows: 'The plug-in could read it: a new tab opens with his interests, and articles that go with them.',
    contact: visited,
  },
  article: {
    title: 'An article, to be shared',
    shows: 'A new tab opens in which it can be posted.',
    // There is no person to report here; the article's address reaches the frame as `uts`.
    contact: () => ({}),
  },
  unreadable: {
    title: 'A page without a person',
    shows: 'The plug-in can’t read it, and says so.',
    contact: () => ({ data: { errorMsg: 'Sorry, we couldn’t read this page.' } }),
  },
  visitor: {
    title: 'The profile, seen by a visitor',
    shows: 'The plug-in asks them to sign in, for which a new tab opens.',
    contact: () => ({ showLogin: true }),
  },
}

/**
 * A plain lookup would also find inherited members, for example for `?page=constructor`.
 */
const pageWith = (name: string) => (Object.hasOwn(pages, name) ? pages[name] : undefined)

/** The service remembers the page, because the new tab continues with it. */
function remember(c: Call, page: string) {
  if (page === 'article') pluginPages(c).push(articleOn(c))
  if (page !== 'profile') return
  const contacts = contactsOf(c)
  const index = contacts.findIndex(({ source }) => isSamePerson(source, profile))
  // A known contact moves to the end and keeps its id and interests; otherwise a new one is added
  // there. Opening the page again therefore makes no duplicate.
  const [known] = index < 0 ? [] : contacts.splice(index, 1)
  const { cguid, cType, ...terms } = visited(c).data!
  contacts.push(known ?? { _id: cguid!, source: profile, from: 'LI', contactType: cType, terms })
}

/** The article's original address. */
const articleOn = (c: Call) =>
  libraryFor(c)
    .find(({ sid }) => sid === 's-prof')!
    .Link!.replace(/.*\/read/, 'https:/')

plugin.get('/sample/plugin', c => {
  const isSignedIn = !!c.get('person')
  const asked = c.req.query('page') ?? ''
  const page = pageWith(asked)
  if (page && isSignedIn) remember(c, asked)
  // Without a sign-in the frame gets the `visitor` page, whichever was chosen, while the heading
  // and text still belong to the choice.
  const query = new URLSearchParams({ page: isSignedIn ? asked : 'visitor' })
  if (asked === 'article') query.set('uts', articleOn(c))

  const frame =
    page &&
    html`<h2 style="margin: 24px 0 4px; font-size: 16px">${page.title}</h2>
      <p>${page.shows}</p>
      <iframe
        src="/engage.html?${query}"
        title="Plug-in"
        style="width: 100%; height: 340px; margin: 12px 0; border: 1px solid var(--line); border-radius: 12px"
      ></iframe>`
  const choices = Object.entries(pages).map(([name, { title }]) => html`<li><a href="?page=${name}">${title}</a></li>`)
  return answerPage(
    c,
    'Beside a page of another site',
    html`<p>This page stands in for another site, on which the plug-in is opened. Choose a page:</p>
      <ul style="line-height: 2">
        ${choices}
      </ul>
      ${frame}
      <p style="margin-top: 16px">
        Users who may not compose, such as <code>smsonly</code>, are told so instead. When the browser blocks the new
        tab, what the plug-in says is a link there.
      </p>`,
  )
})

/** The plug-in page gets the data of the page beside it, which its own address names. */
plugin.get('/plugin.js', c => {
  // The referrer is the frame's address with its query. Without that header, the script's own
  // query is read instead.
  const { searchParams } = new URL(c.req.header('referer') ?? c.req.url)
  const page = pageWith(searchParams.get('page') ?? '')
  c.header('Content-Type', 'text/javascript')
  // For an unknown page `JSON.stringify` returns undefined, and the script reads
  // `Object.assign(window.deployment, undefined)`, which changes nothing.
  return c.body(
    `Object.assign(window.deployment, ${JSON.stringify(page && { plugin: true, contact: page.contact(c) })})`,
  )
})
