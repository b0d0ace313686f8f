import * as cards from './cards'
import * as common from './common'
import * as controller from './controller'
import * as errors from './errors'
import * as feed from './feed'
import * as signin from './signin'

/** The texts of the sign-in and the home feed: the first page loads only these. */
export const first = { ...cards, ...common, ...signin, ...feed, ...controller, ...errors }
