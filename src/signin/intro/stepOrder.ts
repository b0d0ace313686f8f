/** The steps of a new user before the first visit to the feed, in this order. */
export type Step =
  /** The first network. */
  | 'connect'
  /** The connected networks, and more to connect. */
  | 'networks'
  /** Checks that the user can sign in with the connected networks. */
  | 'login'
  | 'profile'
  | 'compliance'
  | 'welcome'
  /** Articles to choose for a first share, then its preview, then the scheduled share. */
  | 'articles'
  | 'firstShare'
  | 'congratulations'
  /** The server finds interests in the connected profiles. */
  | 'analysis'
  | 'interests'
  | 'weights'
  | 'done'

export interface Newcomer {
  /** Belongs to an organisation. */
  isMember: boolean
  mayShare: boolean
  isConnected: boolean
  /** The profile lacks an e-mail address, an industry or a company. */
  lacksDetails: boolean
  /** A compliance engine checks the organisation's shares. */
  hasCompliance: boolean
  /** A stream in the user's language follows interests. */
  hasInterestStream: boolean
  makesFirstShare: boolean
}

const isNeeded: Record<Step, (user: Newcomer) => boolean> = {
  connect: user => user.mayShare && !user.isConnected,
  networks: user => user.mayShare && user.isConnected,
  login: user => user.isMember,
  profile: user => !user.isMember && user.lacksDetails,
  compliance: user => user.isMember && user.mayShare && user.hasCompliance,
  welcome: () => true,
  articles: user => user.mayShare && user.makesFirstShare,
  firstShare: user => user.mayShare && user.makesFirstShare,
  congratulations: user => user.mayShare && user.makesFirstShare,
  analysis: () => true,
  interests: user => !user.isMember || user.hasInterestStream,
  weights: user => !user.isMember || user.hasInterestStream,
  done: () => true,
}

const order = Object.keys(isNeeded) as Step[]

/** Without `after`, the first step. */
export const nextStep = (user: Newcomer, after?: Step): Step =>
  order.slice(after ? order.indexOf(after) + 1 : 0).find(step => isNeeded[step](user)) ?? 'done'

/** The step before the one that was open, so that `nextStep` returns to it. Users without a network start over. */
export const stepBefore = ({ mayShare, isConnected }: Newcomer, open?: string): Step | undefined =>
  mayShare && !isConnected ? undefined : order[order.indexOf(open as Step) - 1]

/** What to do with a prepared step: show it, skip it, or stay at the current one because a request failed. */
export type StepAction = 'show' | 'skip' | 'stay'
