import { linksToOwner, needs } from '../../guard'
import { accountOf, area, isOwnAccount, type Call } from '../../world'
import { letTimePass } from './sending'

/** Checks the right to write to an account's clients, and first sends what is due by now. */
export const emailAccess = area()

function mayWrite(c: Call): boolean {
  const person = c.get('person')
  const { settings } = accountOf(c)
  if (!settings.entTools?.allowECommunication) return false
  if (isOwnAccount(c)) return true
  return !!person && linksToOwner(person, settings.uuid).some(({ permissions }) => !!permissions?.eCommunication)
}

emailAccess.use('/e-communication/*', needs(mayWrite), (c, next) => {
  letTimePass(c)
  return next()
})
