/** What somebody new goes through before their first visit to the feed, in this order. */
export type Step =
  /** Their first network, without which there is nothing to share to. */
  | 'connect'
  | 'networks'
  /** Whether one can sign in with what is connected. */
  | 'login'
  | 'profile'
  | 'compliance'
  | 'welcome'
  /** A first share: what of, whether it goes out, and that it does. */
  | 'articles'
  | 'firstShare'
  | 'congratulations'
  /** The server reads the connected profiles and finds interests in them. */
  | 'analysis'
  | 'interests'
  | 'weights'
  | 'done'

export interface Newcomer {
  /** Belongs to an organisation. */
  member: boolean
  /** May share to a network at all. */
  shares: boolean
  connected: boolean
  /** The profile lacks an e-mail address, an industry or a company. */
  lacksDetails: boolean
  /** The organisation checks what is shared. */
  complies: boolean
  /** There is a stream that follows interests in the language of their content. */
  followsInterests: boolean
  /** Makes a first share already here. */
  sharesFirst: boolean
}

const concerns: Record<Step, (who: Newcomer) => boolean> = {
  connect: who => who.shares && !who.connected,
  networks: who => who.shares && who.connected,
  login: who => who.member,
  profile: who => !who.member && who.lacksDetails,
  compliance: who => who.member && who.shares && who.complies,
  welcome: () => true,
  articles: who => who.shares && who.sharesFirst,
  firstShare: who => who.shares && who.sharesFirst,
  congratulations: who => who.shares && who.sharesFirst,
  analysis: () => true,
  interests: who => !who.member || who.followsInterests,
  weights: who => !who.member || who.followsInterests,
  done: () => true,
}
const order = Object.keys(concerns) as Step[]

/** The next step that concerns this person; without a former one, where they begin. */
export const nextStep = (who: Newcomer, after?: Step): Step =>
  order.slice(after ? order.indexOf(after) + 1 : 0).find(step => concerns[step](who)) ?? 'done'

/** After which step somebody goes on who has been at one already. Without a network they begin anew. */
export const resumeAfter = ({ shares, connected }: Newcomer, former?: string): Step | undefined =>
  shares && !connected ? undefined : order[order.indexOf(former as Step) - 1]

/** What came of arriving at a step: it is shown, there is nothing to do there, or it can't be reached now. */
export type Arrival = 'show' | 'pass' | 'stay'
