import type { Article } from '@/articles/types/Article'
import type { Drawing } from '../../pictures/articles'
import { between, randomOf } from '../../pictures/random'

/**
 * What the sample articles of a stream are written from. The headlines come first; then every subject meets every
 * pattern, where "{}" stands for the subject.
 */
export interface Topic {
  headlines: [title: string, terms: string][]
  subjects?: [subject: string, terms: string][]
  patterns?: string[]
  summaries: string[]
  /** What the organisation suggests to say about it; an empty text leaves an article without. */
  comments?: string[]
  /** What follows the summary on the article's own page. */
  text: string[]
  sites: string[]
  drawings: Drawing[]
}

export interface Writing {
  title: string
  terms: string
  summary: string
}

/** The nth article on a topic; none when everything has been said. */
export function write(topic: Topic, n: number): Writing | undefined {
  const { headlines, subjects = [], patterns = [], summaries } = topic
  const headline = headlines[n]
  if (headline) return { title: headline[0], terms: headline[1], summary: summaries[n % summaries.length]! }

  // Two amounts without a common divisor: stepping through both at once meets every pair.
  const pair = n - headlines.length
  if (pair >= subjects.length * patterns.length) return undefined
  const [subject, terms] = subjects[pair % subjects.length]!
  return { title: fill(patterns[pair % patterns.length]!, subject), terms, summary: summaries[n % summaries.length]! }
}

const fill = (pattern: string, subject: string) => {
  const text = pattern.replace('{}', subject).replace(/\bde (?=[aeiouyéèê])/g, 'd’')
  return text[0]!.toUpperCase() + text.slice(1)
}

/** A headline as addresses have it. */
export const slug = (title: string) =>
  title
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')

/** How people responded to an article. */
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
