/** "https://www.linkedin.com/in/ada/" becomes "linkedin.com/in/ada". */
export const contactName = (source: string) => source.replace(/^https?:\/\/(www\.)?/i, '').replace(/\/$/, '')
