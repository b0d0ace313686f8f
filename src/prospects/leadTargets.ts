import type { Lead, LeadTarget } from './records'

/** The name of a person or company as a key of `targets`: the server stores no key with a dot or a dollar sign. */
export const escapeKey = (name: string) => name.replaceAll('.', '_dot_').replaceAll('$', '_dol_')

/** What has been done about somebody whom a lead names, if anything has. */
export const targetOf = ({ targets = {} }: Lead, name: string): LeadTarget | undefined => targets[escapeKey(name)]

/** The same by its key, to be changed. */
export const targetFor = (lead: Lead, key: string): LeadTarget => ((lead.targets ??= {})[key] ??= {})
