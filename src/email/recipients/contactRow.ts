import type { EmailContact } from '../records'

/** What the row of a contact shows. */
export const contactRow = ({ email, firstname, lastname, optedOut, status }: EmailContact) => ({
  name: `${firstname} ${lastname}`,
  isPerson: true,
  detail: email,
  active: status === 1,
  optedOut,
})
