/** A text for use inside a pattern, where it stands for itself. */
export const escapeRegExp = (text: string) => text.replace(/[-[\]/{}()*+?.,\\^$|#\s]/g, '\\$&')
