import * as cards from './cards'
import * as common from './common'
import * as controller from './controller'
import * as errors from './errors'
import * as feed from './feed'
import * as signin from './signin'

/** What signing in and the home feed say: the first page waits for these texts only. */
export const first = { ...cards, ...common, ...signin, ...feed, ...controller, ...errors }
