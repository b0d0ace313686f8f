import type { Article } from '@/articles/types/Article'
import type { Drawing } from '../../pictures/articles'
import { between, randomOf } from '../../pictures/random'

/**
 * The texts from which the articles of a stream are made. After the headlines come all pairs of a subject and a
 * pattern; "{}" in the pattern stands for the subject.
 */
export interface Topic {
  headlines: [title: string, terms: string][]
  subjects?: [subject: string, terms: string][]
  patterns?: string[]
  summaries: string[]
  /** Comments that the organisation suggests. An empty text stands for no comment. */
  comments?: string[]
  /** The text on the article's own page, below the summary. */
  text: string[]
  sites: string[]
  drawings: Drawing[]
}

export interface Writing {
  title: string
  terms: string
  summary: string
}

/** The nth article of a topic, or nothing when all texts are used. */
export function write(topic: Topic, n: number): Writing | undefined {
  const { headlines, subjects = [], patterns = [], summaries } = topic
  const headline = headlines[n]
  if (headline) return { title: headline[0], terms: headline[1], summary: summaries[n % summaries.length]! }

  // The numbers of subjects and patterns have no common divisor, so this reaches every pair.
  const pair = n - headlines.length
  if (pair >= subjects.length * patterns.length) return undefined
  const [subject, terms] = subjects[pair % subjects.length]!
  return { title: fill(patterns[pair % patterns.length]!, subject), terms, summary: summaries[n % summaries.length]! }
}

const fill = (pattern: string, subject: string) => {
  const text = pattern.replace('{}', subject).replace(/\bde (?=[aeiouyéèê])/g, 'd’')
  return text[0]!.toUpperCase() + text.slice(1)
}

/** The form of a headline in an address. */
export const slug = (title: string) =>
  title
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')

/** The reactions to an article, always the same for a name. */
export function figuresOf(name: string): Article['statistics'] {
  const random = randomOf(name)
  const clicks = between(random, 4, 260)
  return {
    clicks,
    likes: Math.round(clicks * random() * 0.4),
    comments: between(random, 0, 18),
    shares: between(random, 0, 40),
  }
}
