import { inTurn } from '@/platform/inTurn'
import { user } from './user/state'

/** Like `inTurn`, for changes on the server: those that still wait when the user switches accounts answer nothing. */
export function inAccountTurn<Wish extends unknown[], T>(act: (...wish: Wish) => Promise<T>) {
  const run = inTurn(async (oid: string | null, wish: Wish) => (user.oid === oid ? act(...wish) : undefined))
  return (...wish: Wish) => run(user.oid, wish)
}
