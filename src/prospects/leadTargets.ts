import type { Lead, LeadTarget } from './records'

/** The key in `targets` for a person or company: the server can't store keys with a dot or a dollar sign. */
export const escapeKey = (name: string) => name.replaceAll('.', '_dot_').replaceAll('$', '_dol_')

export const targetOf = ({ targets = {} }: Lead, name: string): LeadTarget | undefined => targets[escapeKey(name)]

/** The entry for a key, made when it is missing. */
export const targetFor = (lead: Lead, key: string): LeadTarget => ((lead.targets ??= {})[key] ??= {})
