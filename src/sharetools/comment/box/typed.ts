// What somebody is writing, by the text and the place of the caret in it.

/** A part of a text, and what takes its place. */
export interface Change {
  start: number
  end: number
  text: string
}

/** The word around the caret. */
export function wordAt(text: string, caret: number) {
  const start = text.slice(0, caret).search(/\S*$/)
  const end = caret + text.slice(caret).match(/^\S*/)![0].length
  return { start, end, word: text.slice(start, end) }
}

/** The tags that a word may become. */
export const tagsFor = (word: string, tags: string[]) =>
  /^[#@]/.test(word) ? tags.filter(tag => tag.includes(word) && tag.toLowerCase() !== word.toLowerCase()) : []

/** What follows an "@" up to the caret, when that may still be a name: it has one space at most. */
export const nameAt = (text: string, caret: number): string | undefined =>
  text.slice(0, caret).match(/@([^@\s]* ?[^@\s]*)$/)?.[1]

/** Enough of a name to look for the people who have it. */
export function isSearchable(name: string): boolean {
  const isPlain = !/[`. -]/.test(name)
  return name.length >= (isPlain ? 3 : 6) && !/[`. -]{2}/.test(name) && /[a-z.`-]\s?[a-z.`-]/i.test(name)
}

/** Puts a text in the place of a part; what it begins with and was typed already stays untouched. */
export function changeTo(text: string, whole: string, { end, start }: Omit<Change, 'text'>): Change {
  let kept = 0
  while (start + kept < end && text[kept] === whole[start + kept]) kept++
  return { start: start + kept, end, text: text.slice(kept) }
}
