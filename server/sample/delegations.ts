/*
 * Records who may act for whom by writing straight into the settings of the sample people. Users
 * with `entTools` and a few fixed colleagues are first brought into one common shape. Each link
 * then writes an entry for the owner and, if the delegate is a person here and approval isn't
 * still open, a mirrored entry for the delegate. The administrator's records are copied from such
 * mirrored entries, so they come last. Nothing is returned; the changed `settings` are the result.
 */
import type { DelegationGrant } from '@/session/types/DelegationLink'
import type { Person, SampleName } from './person'

/** A member of the organisation who may become a delegate. */
export interface Colleague {
  id: string
  firstName: string
  lastName: string
  email: string
  pic?: string
  deactivated?: boolean
  /** Missing for colleagues who can't sign in here. */
  person?: Person
}

const others: Colleague[] = [
  { id: 'u-ines', firstName: 'Ines', lastName: 'Moreau', pic: '/pictures/person/ines.svg' },
  { id: 'u-mina', firstName: 'Mina', lastName: 'Halvorsen', pic: '/pictures/person/mina.svg' },
  { id: 'u-max', firstName: 'Maximiliane', lastName: 'Hohenstein-Lindqvist' },
  { id: 'u-victor', firstName: 'Victor', lastName: 'Stahl', deactivated: true },
].map(colleague => ({
  ...colleague,
  email: `${colleague.firstName}.${colleague.lastName}@northlight.example`.toLowerCase(),
}))

/**
 * Leaves out people without `entTools`, because `linkDelegate` writes into that object on the
 * delegate's side and would throw without it.
 */
export const colleaguesIn = (people: Map<SampleName, Person>): Colleague[] => [
  ...[...people.values()].flatMap(person => {
    const { uuid, profile, entTools } = person.settings
    return entTools ? [{ id: uuid!, ...profile!, person }] : []
  }),
  ...others,
]

/**
 * Enters a delegation in the records of both sides. If the organisation has to approve it first, the delegate's record
 * follows later.
 */
export function linkDelegate(owner: Person, delegate: Colleague, permissions: DelegationGrant, approved?: boolean) {
  const { uuid, profile, entTools } = owner.settings
  const { id, person, deactivated } = delegate
  // Copies only the fields for display, so that `person` with all its settings doesn't end up
  // inside another user's record.
  const named = ({ firstName, lastName, email, pic }: Omit<Colleague, 'id'>) => ({ firstName, lastName, email, pic })

  const delegates = (entTools!.delegates ??= {})
  // The key comes from the id, as in `d-u-max`, so linking the same pair again replaces the entry.
  // Both sides share one `permissions` object, which is why callers pass a fresh copy for each
  // link.
  delegates[`d-${id}`] = { oid: id, ...named(delegate), permissions, approved, deactivated }
  // Only an explicit `false` stops here. If `approved` is left out, no approval is needed and the
  // delegate's record is written at once.
  if (!person || approved === false) return
  const owners = (person.settings.entTools!.accOwners ??= {})
  owners[`a-${uuid}`] = {
    oid: uuid!,
    ...named(profile!),
    permissions,
    allowSuperPublisher: !!entTools!.allowSuperPublisher,
    // A getter, so that the delegate sees the owner's networks as they are at the time of reading,
    // not at the time of linking.
    get socialNetworks() {
      return owner.settings.socialNetworks
    },
  }
}

/** One delegation in each state. */
export function addSampleDelegations(people: Map<SampleName, Person>) {
  const colleagues = new Map(colleaguesIn(people).map(colleague => [colleague.id, colleague]))
  const begin = (owner: SampleName, delegate: string, permissions: DelegationGrant, approved?: boolean) =>
    linkDelegate(people.get(owner)!, colleagues.get(`u-${delegate}`)!, permissions, approved)

  const everything = { activated: 1, content: 1, eCommunication: 1, profile: 1 } as const
  begin('owner', 'delegate', { ...everything })
  begin('owner', 'max', { activated: 1, content: 0, eCommunication: 0, profile: 1 })
  begin('owner', 'member', { ...everything, activated: 0 }, false)
  begin('owner', 'ines', { activated: 0, content: 1, eCommunication: 0, profile: 0 }, true)
  begin('owner', 'victor', { ...everything })
  begin('listview', 'delegate', { ...everything })
  begin('listview', 'mina', { ...everything, activated: 0 })
  begin('french', 'delegate', { activated: 0, content: 1, eCommunication: 0, profile: 0 })

  // An administrator manages two owners, one of them for a limited time.
  const { 'a-u-owner': temporary, 'a-u-french': french } = people.get('delegate')!.settings.entTools!.accOwners!
  // Needs the links from `owner` and `french` to `delegate` above: spreading a missing record
  // would give an almost empty entry without any error. Spreading also runs the `socialNetworks`
  // getter once, so these copies keep the value of this moment.
  people.get('listview')!.settings.entTools!.adminDelegate = {
    _: { ...temporary!, permissions: { ...everything }, admin: true },
    'a-u-french': { ...french!, permissions: { ...everything } },
  }
}
