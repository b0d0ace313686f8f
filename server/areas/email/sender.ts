/*
 * Keeps two things per account: how far a sender is with the introductions, and the profile that
 * their e-mails are signed with. The organisation's details are the source; synchronising copies
 * them over the stored profile, while saving puts the user's own fields on top. The signature
 * reads the result through `detailsOf`, which uses the organisation's details as long as nothing
 * is stored.
 */
import { html } from 'hono/html'
import type { ProfileNetwork, SenderDetails, SenderProfile } from '@/email/records'
import * as is from '../../is'
import { answerPage } from '../../page'
import { recordOf } from '../../request'
import { languageOf, type Person } from '../../sample/person'
import { accountOf, area, originOf, perAccount, settingsOf, type Call } from '../../world'
import { isNewToEmail } from './audience'

/** The sender's profile, and which introductions to e-mail they have seen. */
export const sender = area()

/**
 * Starts from whether the account is new to e-mail, and is then changed by the routes below.
 * `showHints` has two ways in: the hotspots route and a saved profile.
 */
const firstSteps = perAccount(account => ({ onBoarded: !isNewToEmail(account), showHints: true }))

sender.get('/e-communication/onboarded', c => c.json({ onBoarded: firstSteps(c).onBoarded }))
sender.post('/e-communication/onboarding/complete', c => {
  firstSteps(c).onBoarded = true
  return c.json({})
})

sender.get('/e-communication/hotspots/load', c => c.json(firstSteps(c).showHints))
sender.post('/e-communication/hotspots/hide', c => {
  firstSteps(c).showHints = false
  return c.json({})
})

/** The details that the organisation knows. */
function fromOrganisation({ settings }: Person): SenderDetails {
  // A person without a profile gives undefined names, e-mail and picture; the fixed details below
  // are there regardless.
  const { firstName, lastName, email, pic, headline } = settings.profile ?? {}
  return {
    firstName,
    lastName,
    jobTitle: headline,
    corpTitle: 'Northlight Advisory',
    designations: ['CFP', 'CIM<sup>®</sup>'],
    addressLine1: '12 Harbour Street',
    addressLine2: 'Floor 4',
    city: 'Halifax',
    state: 'NS',
    zipCode: 'B3H 1A1',
    phoneLabel2: 'Office',
    phoneNumber2: '+1 555 010 2040',
    phoneExtension2: '318',
    email,
    headshot: pic,
    teamShow: true,
    teamName: 'The harbour team',
    teamEmail: 'harbour@northlight.example',
    teamWeb: 'northlight.example/harbour',
    teamPhoto: '/pictures/article/landscape-sky-team.svg',
  }
}

/** New senders have no profile until it is synchronised for the first time. */
const storedProfile = perAccount((account): { profile?: SenderDetails } => ({
  profile: isNewToEmail(account)
    ? undefined
    : { ...fromOrganisation(account), preferredName: '', web: 'northlight.example', addressShow: true },
}))

/** The details for the signature. */
export const detailsOf = (c: Call): SenderDetails => storedProfile(c).profile ?? fromOrganisation(accountOf(c))
export const LOGO = '/img/TLV.svg'

const profileTexts = {
  en: {
    openMyProfileLabel: 'Open my profile',
    editProfileDesc1: 'Your name, titles and addresses come from <b>Northlight People</b>. Change them there:',
    editProfileDesc2: 'Then choose “Sync”, and your e-mails have them.',
  },
  fr: {
    openMyProfileLabel: 'Ouvrir mon profil',
    editProfileDesc1: 'Votre nom, vos titres et vos adresses viennent de <b>Northlight People</b>. Changez-les là :',
    editProfileDesc2: 'Choisissez ensuite « Synchroniser », et vos courriels les auront.',
  },
}

/**
 * The order must match the list in `accountsOf`, which finds the name of a network by its index.
 */
const networks: ProfileNetwork[] = ['linkedin', 'twitter', 'facebook', 'instagram']

/** The social accounts that an e-mail can link to. */
function accountsOf(c: Call): SenderProfile['socialProfile'] {
  const { Facebook, IG, LinkedIn, Twitter } = settingsOf(c).socialNetworks ?? {}
  return [LinkedIn, Twitter, Facebook, IG].flatMap((own, index) => {
    const network = networks[index]!
    const pages = Object.entries(own?.accounts ?? {}).map(([id, page]) => ({ id, handle: page.handle ?? id }))
    // The user's own account comes first, then the pages they manage. If the connection isn't
    // valid, the pages are left out as well.
    const all = own?.valid ? [{ id: own.id ?? network, handle: own.handle ?? network }, ...pages] : []
    // As the own account is at index 0, it is the default. A valid LinkedIn connection with two
    // pages gives three entries, of which the first is the default; each network has its own
    // default.
    return all.map(({ handle, id }, n) => ({
      network,
      id,
      handle,
      link: `https://${network}.example/${encodeURIComponent(handle)}`,
      default: n === 0,
    }))
  })
}

// Sends the stored profile itself, not `detailsOf`. For a new sender it is undefined, which JSON
// leaves out, so the client can tell that there is none yet.
sender.get('/e-communication/profile', c =>
  c.json({
    profile: storedProfile(c).profile,
    default: {
      ...profileTexts[languageOf(accountOf(c))],
      myProfileSync: true,
      myProfileDeepLink: `${originOf(c)}/sample/portal`,
      myProfileGetHeadshot: true,
      logo: LOGO,
    },
    socialProfile: accountsOf(c),
  } satisfies SenderProfile),
)

/**
 * The first check limits the kinds of value a field may have. The second fixes the two fields
 * whose kind matters to code here: `web` is searched as text on saving, and `designations` is
 * spread into a list of names.
 */
const isSender = (value: unknown): value is SenderDetails =>
  is.tableOf(field => is.text(field) || is.flag(field) || is.listOf(is.text)(field))(value) &&
  is.record<SenderDetails>({ designations: is.optional(is.listOf(is.text)), web: is.optional(is.text) })(value)

sender.post('/e-communication/profile/upsert', async c => {
  // `showHints` arrives with the profile but belongs to `firstSteps`, so it is taken out before
  // the rest is stored.
  const { showHints, ...sent } = await recordOf(c, isSender)
  if (showHints !== undefined) firstSteps(c).showHints = showHints
  // An address with this text shows the client a refusal. The stored profile stays as it was.
  if (sent.web?.includes('test:refused')) return c.json({ success: false })
  const own = storedProfile(c)
  // Fields that weren't sent keep their values, and a first save works too, since spreading
  // undefined adds nothing.
  own.profile = { ...own.profile, ...sent }
  return c.json({ success: true })
})

sender.get('/e-communication/profile/sync', c => {
  const own = storedProfile(c)
  // The organisation's details come last and win, the reverse of saving. A city that the user had
  // changed is Halifax again, while fields the organisation doesn't supply, such as `web` or
  // `preferredName`, stay.
  own.profile = { ...own.profile, ...fromOrganisation(accountOf(c)) }
  return c.json({ success: true, syncEcommProfile: true })
})

/** There is nothing to synchronise: the organisation has no lists of its own. */
sender.post('/e-communication/lists/sync', c => c.json({}))

sender.get('/sample/portal', c =>
  answerPage(
    c,
    'Northlight People',
    html`<p>This page stands in for the place where the organisation keeps its people.</p>`,
  ),
)
