import { linksTo } from '../../guard'
import { accountOf, area, type Call } from '../../world'

/** Lets only those write to an account's clients whose organisation and whose owner let them. */
export const emailRights = area()

function mayWrite(c: Call): boolean {
  const person = c.get('person')
  const { settings } = accountOf(c)
  if (!settings.entTools?.allowECommunication) return false
  if (person === c.get('account')) return true
  return !!person && linksTo(person, settings.uuid).some(({ permissions }) => !!permissions?.eCommunication)
}

emailRights.use('/e-communication/*', async (c, next) =>
  mayWrite(c) ? next() : c.json({ valid: false, message: 'You may not write to the clients of this account.' }),
)
