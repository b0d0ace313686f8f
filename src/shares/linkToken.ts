/** Stands in a stored comment where the server puts the short link. */
export const LINK_TOKEN = '[commentURL]'
