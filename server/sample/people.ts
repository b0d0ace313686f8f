/*
 * Builds the settings of every sample user. Each name has a function that starts from a member of
 * the organisation or from a private person; both rest on the same common settings, and later
 * spreads or assignments override earlier ones, so their order matters. Because these are
 * functions, each call of samplePeople builds its records and works out their dates anew.
 * Delegations come last, when the whole map exists. Joining the organisation later is a separate
 * path, which changes the settings of an existing person in place.
 */
import type { InterfaceLanguage } from '@/session/types/DisObj'
import type { EntTools } from '@/session/types/EntTools'
import type { FoundLocation, Profile, UserSettings } from '@/session/types/UserSettings'
import { frenchFeeds, ownFeeds } from './articles/feeds'
import { daysAgo } from './dates'
import { addSampleDelegations } from './delegations'
import { firstDismissals } from './leads/engagers'
import { addAccounts, connected, everyNetwork, noNetwork, webPage } from './networks'
import type { Person, SampleName } from './person'
import { clientStreams, consumerStreams, frenchInterests, frenchStreams } from './streams'

const profiles: Record<SampleName, [firstName: string, lastName: string]> = {
  member: ['Maya', 'Lindgren'],
  listview: ['Tom', 'Okafor'],
  consumer: ['Ana', 'Ferreira'],
  owner: ['Daniel', 'Roth'],
  delegate: ['Priya', 'Nair'],
  newcomer: ['Jonas', 'Weber'],
  newconsumer: ['Leila', 'Haddad'],
  smsonly: ['Sam', 'Doyle'],
  french: ['Camille', 'Tremblay'],
}

const idOf = (name: SampleName) => `u-${name}`
const picOf = (name: SampleName) => `/pictures/person/${name}.svg`

/**
 * The organisation decides the mail domain, the headline and the company; without one, company is
 * undefined and its list empty. Names go into the address with no change but lower case, so a name
 * with a space or an accent would need more work here.
 */
function profileOf(name: SampleName, organisation?: string): Profile {
  const [firstName, lastName] = profiles[name]
  return {
    firstName,
    lastName,
    email: `${firstName}.${lastName}@${organisation ? 'northlight' : 'mail'}.example`.toLowerCase(),
    pic: picOf(name),
    headline: organisation ? 'Financial adviser' : 'Independent consultant',
    company: organisation,
    companyArr: organisation ? [organisation] : [],
    industries: ['Financial Services'],
    industry: 'Financial Services',
    subIndustries: ['Wealth Management'],
    profileType: 'LinkedIn',
    searchCats: { PERS: [], PROF: [] },
  }
}

/** What the organisation allows its members. */
const northlight = (): EntTools => ({
  cid: 'c-northlight',
  client: 'Northlight Advisory',
  brandName: 'TLV',
  allowEmail: true,
  allowAppEmail: true,
  allowAppSMS: true,
  smsEnabled: true,
  smsProvider: 'twilio',
  allowDeviceContacts: true,
  confirmedOptOutMsgOn: daysAgo(30),
  copyLink: true,
  suggest: true,
  hasExtraNetworks: true,
  compliance: true,
  enableCompliancePreCheck: true,
  allowComplianceNotes: true,
  complianceLink: '/sample/compliance',
  allowDelegation: true,
  clientDelPerm: { allowProfile: true, allowContent: true, allowECommunication: true },
  allowFrontendPdfCompose: true,
  allowFrontendVideoCompose: true,
  allowFrontendShareVideoFromKaltura: true,
  listofAllowableVideoExtractionDomains: 'video.example',
  allowPdfCuration: true,
  allowVideoCuration: true,
  allowCustomEdit: true,
  allowContentSpecificPermissions: true,
  aiGeneratedUserComments: true,
  aiGeneratedUserCommentsWithChatGPT: true,
  enableLinkedInMentions: true,
  allowNetworkSuggestedComments: true,
  allowMoreLikeThis: true,
  allowSectionView: true,
  rss: true,
  search: true,
  allowProfSearches: true,
  leaderboards: true,
  allowLeaderBoardGroupFilter: true,
  allowYearInReview: true,
  allowContentAnalysis: true,
  allowOffers: true,
  enableSocialInteractionLeads: true,
  allowSocialInteractionCapture: true,
  crmEnabled: true,
  allowNotifications: true,
  allowFeedback: true,
  feedbackTo: 'feedback@northlight.example',
  allowECommunication: true,
  eCommunicationSettings: {
    showContacts: true,
    createContacts: true,
    updateContacts: true,
    importContacts: true,
    showContactSync: true,
    syncCRMContacts: true,
    showMailingList: true,
    createMailingList: true,
    updateMailingList: true,
    importMailingList: true,
    showProfileSync: true,
    enableAdvisorEditing: true,
    enableOneTimeEditableType: true,
    enableOneTimeBookmarking: true,
    showDuplicateEmail: true,
    enableTeamSignature: true,
    syncSocialAccountEntityConfig: true,
    advisorEditingReviewEngine: 'zozivido',
    advisorEditingReviewMinimumRecipients: 25,
  },
})

const places = (...names: string[]): FoundLocation[] =>
  names.map(name => {
    // Splits at a comma followed by a space: 'boston, ma, united states' gives boston, ma and
    // united states. The cast hides a missing part, so every name needs all three.
    const [city, state, country] = name.split(', ') as [string, string, string]
    return { _id: { city, state, country } }
  })

/**
 * Has no profile, streams, networks or right to publish; client and consumer add those.
 */
function anybody(name: SampleName): UserSettings {
  return {
    uuid: idOf(name),
    valid: true,
    origLoginDate: daysAgo(400),
    disObj: {
      lang: 'en',
      origCard: true,
      lW: true,
      contactEmail: 'support@amplisto.example',
      showTermsPolicy: { terms: true, privacy: true },
    },
    langs: { en: true, fr: true },
    langSelArr: ['en', 'fr'],
    RSS: ownFeeds(),
    blocklist: [],
    dismissedLeads: [],
    locations: places('boston, ma, united states', 'toronto, on, canada'),
    engage: true,
    prospect: true,
    allowOnBoardingTooltips: false,
    notifications: {
      readNotify: true,
      queueNotify: true,
      reportNotify: true,
      achievementsNotify: false,
      recommendNotify: true,
      readPushNotify: true,
      queuePushNotify: true,
      firstCardPushNotify: null,
    },
    msg: { wt: 3, sDef: true, sDR: true, pdfExtract: true },
  }
}

/** The streams and feeds of a member who reads in this language. */
export const contentIn = (lang: InterfaceLanguage) =>
  lang === 'fr' ? { artStreams: frenchStreams(), RSS: frenchFeeds() } : { artStreams: clientStreams(), RSS: ownFeeds() }

/**
 * The tools come after the defaults, so a caller can switch off any of them, even with an explicit
 * undefined. The same profile feeds the networks, which take their handles and picture from it.
 */
function client(name: SampleName, tools: Partial<EntTools> = {}): UserSettings {
  const profile = profileOf(name, 'Northlight Advisory')
  return {
    ...anybody(name),
    publish: true,
    profile,
    entTools: { ...northlight(), ...tools },
    socialNetworks: everyNetwork(profile),
    artStreams: clientStreams(),
    canCollectSocialInteractionData: true,
    dismissedLeads: firstDismissals(),
  }
}

/**
 * Sets no entTools. The two connected networks replace their unconnected entries, and Facebook
 * stays open to connect.
 */
function consumer(name: SampleName): UserSettings {
  const profile = profileOf(name)
  return {
    ...anybody(name),
    publish: true,
    profile,
    socialNetworks: { ...noNetwork(), LinkedIn: connected(profile), Twitter: connected(profile) },
    artStreams: consumerStreams(),
  }
}

/**
 * Builds a complete member but takes only the tools, streams and profile from it. Networks, feeds
 * and everything else stay as they were.
 */
export function joinNorthlight({ name, settings }: Person, email?: string) {
  const { profile, entTools, artStreams } = client(name)
  // The old address is read before the assignment replaces the profile. The one given wins, then
  // the old one; the address that client made up isn't used.
  Object.assign(settings, { entTools, artStreams, profile: { ...profile, email: email ?? settings.profile?.email } })
}

/** A user who signs in for the first time today. */
function withFirstSteps(record: UserSettings): UserSettings {
  const disObj = { ...record.disObj, lW: false }
  // Replaces msg as a whole, so sDef, sDR and pdfExtract from the common settings are gone. The
  // undefined locations also override the two cities.
  const first = { intro: true, msg: { wt: 1 }, origLoginDate: daysAgo(0), locations: undefined }
  return { ...record, ...first, disObj, allowOnBoardingTooltips: true }
}

const records: Record<SampleName, () => UserSettings> = {
  member: () => {
    const record = client('member', { allowBrevanoStreams: true })
    // Needs the account lists that everyNetwork creates for LinkedIn, Facebook and IG; it would
    // fail on the result of noNetwork.
    addAccounts(record.socialNetworks!)
    return record
  },
  listview: () => {
    // The undefined date removes the one set thirty days ago, because client spreads these tools
    // last.
    const record = client('listview', {
      confirmedOptOutMsgOn: undefined,
      allowSectionView: false,
      allowDel: true,
      allowSuperPublisher: true,
      complianceExempt: true,
      useOldShareModal: true,
    })
    record.notifications!.recommendNotify = false
    record.disObj!.origCard = false
    record.locations = []
    return record
  },
  consumer: () => {
    const record = consumer('consumer')
    record.socialNetworks!.extraNetworks = webPage()
    Object.assign(record.disObj!, { videoTutorial: '/tutorial', consContactEmail: 'hello@amplisto.example' })
    return record
  },
  owner: () => {
    const record = client('owner', { allowDel: true, hasExpiringRecommendedArticles: true })
    // False means expired, whereas null means never connected. connectNetwork relies on the
    // difference: it renews this entry and keeps its values instead of bringing in defaults.
    record.socialNetworks!.Twitter!.valid = false
    return record
  },
  delegate: () => client('delegate'),
  newcomer: () => {
    const record = client('newcomer', {
      allowOnboardingIntro: true,
      allowExtendedOnboarding: true,
      onboardingIntro: {
        en: {
          body: '<p>Northlight shares with <b>[title]</b>. Pick an article you would recommend to a client, say why in a sentence or two, and choose when it goes out.</p>',
          videoUrl: '/media/welcome.mp4',
        },
        fr: {
          body: '<p>Northlight partage avec <b>[title]</b>. Choisissez un article que vous recommanderiez à un client, dites pourquoi en une phrase ou deux, et décidez quand il part.</p>',
          videoUrl: '/media/welcome.mp4',
        },
      },
    })
    // Has to happen before withFirstSteps, which copies disObj. The interface language itself
    // stays English; only the terms and the content are French.
    record.disObj!.termsLang = 'fr'
    // Takes the place of the connected networks from client. IG is added by hand because noNetwork
    // doesn't list it.
    const socialNetworks = { ...noNetwork(), IG: { valid: null, companyShare: true } }
    return { ...withFirstSteps(record), ...contentIn('fr'), socialNetworks }
  },
  newconsumer: () => {
    const record = consumer('newconsumer')
    // Adds the French interests to the consumer streams; where both have the same key, the French
    // one wins.
    record.artStreams = { ...record.artStreams, ...frenchInterests() }
    Object.assign(record.profile!, { industries: [], industry: '', subIndustries: [], company: '', companyArr: [] })
    return withFirstSteps(record)
  },
  // Two levels are involved: compose belongs to the organisation's tools, publish to the user's
  // settings, where it must follow the spread to override true.
  smsonly: () => ({ ...client('smsonly', { compose: false }), publish: false }),
  french: () => {
    const record = client('french', { allowDel: true })
    Object.assign(record.disObj!, { lang: 'fr', termsLang: 'fr' })
    // contentIn changes only streams and feeds, so the line above has to set the interface
    // language separately.
    return { ...record, ...contentIn('fr'), locations: places('montreal, qc, canada', 'paris, idf, france') }
  },
}

/** `origin` is the address of this server, for the short links. */
export function samplePeople(origin = ''): Map<SampleName, Person> {
  const names = Object.keys(records) as SampleName[]
  // With the default origin, the short links start with just /s/.
  const people = new Map(
    names.map(name => [name, { name, settings: { ...records[name](), sURLDomain: `${origin}/s/` } }]),
  )
  // Works on the map itself, so it has to run before the map is returned.
  addSampleDelegations(people)
  return people
}
