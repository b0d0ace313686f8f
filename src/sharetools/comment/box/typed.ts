/** Replaces a part of a text. */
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

/** The tags that contain a word, except the word itself. */
export const tagsFor = (word: string, tags: string[]) =>
  /^[#@]/.test(word) ? tags.filter(tag => tag.includes(word) && tag.toLowerCase() !== word.toLowerCase()) : []

/** The text between an "@" and the caret, if it can be a name: a name has one space at most. */
export const nameAt = (text: string, caret: number): string | undefined =>
  text.slice(0, caret).match(/@([^@\s]* ?[^@\s]*)$/)?.[1]

/** The name is long enough to be searched. */
export function isSearchable(name: string): boolean {
  const isPlain = !/[`. -]/.test(name)
  return name.length >= (isPlain ? 3 : 6) && !/[`. -]{2}/.test(name) && /[a-z.`-]\s?[a-z.`-]/i.test(name)
}

/** The smallest change that puts `text` in place of a part: the letters that are typed already stay. */
export function changeTo(text: string, whole: string, { end, start }: Omit<Change, 'text'>): Change {
  let kept = 0
  while (start + kept < end && text[kept] === whole[start + kept]) kept++
  return { start: start + kept, end, text: text.slice(kept) }
}
