/*
 * Generates contacts from a seed made of their id, so that the same id leads to the same person in
 * every run, and defines lists that pick contacts by a step width. A range can be built in pieces:
 * 3 contacts from 10 are the ids 10, 11 and 12.
 */
import type { EmailContact } from '@/email/records'
import { between, oneOf, randomOf } from '../../pictures/random'

const firstNames =
  `Alice Amir Anouk Benoît Carla Chidi Clara David Élodie Emma Farid Grace Hannah Hugo Ines Ivan Jonas Julie
  Karim Lea Liam Lina Luca Maria Marc Mei Nadia Noah Olga Oscar Paul Petra Quentin Rosa Samir Sofia Theo Uma Victor Wendy
  Yara Zoe`.split(/\s+/)
const lastNames =
  `Abbott Bergeron Castillo Dufour Eriksen Fontaine Gagnon Haddad Ito Jensen Kowalski Lavoie Moreau Novak
  Okonkwo Pelletier Quintero Rossi Schmidt Tanaka Ueda Vargas Walsh Xu Yilmaz Zhang`.split(/\s+/)
const titles = ['', '', '', 'Mr.', 'Ms.', 'Dr.']

/**
 * NFD splits an accented letter into its base letter and a mark, and the filter then drops the
 * mark: Élodie becomes elodie. Without that step the whole letter would be lost, leaving lodie.
 */
const plain = (text: string) =>
  text
    .normalize('NFD')
    .replace(/[^a-z]/gi, '')
    .toLowerCase()

/** Always the same contacts, each with its own address. */
export function sampleContacts(many: number, from = 1): EmailContact[] {
  return Array.from({ length: many }, (_, index) => {
    const id = from + index
    // The draws below share this one source, so their order matters: a new draw between them would
    // change the values after it for every contact.
    const random = randomOf(`contact-${id}`)
    const firstname = oneOf(random, firstNames)
    const lastname = oneOf(random, lastNames)
    return {
      id,
      uuid: `contact-${id}-${between(random, 1000, 9999)}`,
      title: oneOf(random, titles),
      firstname,
      lastname,
      email: `${plain(firstname)}.${plain(lastname)}${id}@clients.example`,
      status: 1,
    }
  })
}

/** Every nth contact is on the list, where `every` is n. */
export const sampleLists: { name: string; every: number; off?: boolean }[] = [
  { name: 'All clients', every: 1 },
  { name: 'Quarterly review', every: 2 },
  { name: 'Retired', every: 5 },
  { name: 'Young families', every: 4 },
  { name: 'Business owners', every: 7 },
  { name: 'Guests of last year’s evening', every: 3, off: true },
  { name: 'Newcomers', every: 11 },
  { name: 'Partners', every: 18 },
]
