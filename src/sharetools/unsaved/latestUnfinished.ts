import type { Editing } from '../editing'

/** The latest share in this tab that is neither saved nor given up: after a new start, a bar leads back to it. */
export interface UnfinishedShare extends Pick<Editing, 'card' | 'host' | 'position' | 'keptAs'> {
  toSeveralOwners: boolean
}

/** The name under which it is kept. It stands apart, as most starts don't need the code of the bar. */
export const UNFINISHED_SHARE = 'unfinished share'
