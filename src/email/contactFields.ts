/** What the user enters for a contact, in the order of the form. */
export const contactFields = ['title', 'firstname', 'lastname', 'email'] as const
const requiredFields = ['firstname', 'lastname', 'email'] as const

export type ContactField = (typeof contactFields)[number]
export type RequiredField = (typeof requiredFields)[number]
export type ContactDetails = Record<ContactField, string>

export const isRequired = (field: string) => requiredFields.some(required => required === field)
export const missingFields = (contact: ContactDetails) => requiredFields.filter(field => !contact[field])

/** Leaves out everything else that a record or a form holds. */
export const detailsOf = (contact: Partial<ContactDetails>) =>
  Object.fromEntries(contactFields.map(field => [field, contact[field] ?? ''])) as ContactDetails
