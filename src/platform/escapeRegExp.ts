/** Makes a text match literally in a pattern. */
export const escapeRegExp = (text: string) => text.replace(/[-[\]/{}()*+?.,\\^$|#\s]/g, '\\$&')
