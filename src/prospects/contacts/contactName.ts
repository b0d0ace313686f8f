/** What names a contact, without what all addresses begin with. */
export const contactName = (source: string) => source.replace(/^https?:\/\/(www\.)?/i, '').replace(/\/$/, '')
