/*
 * Holds the English texts of the sample news as templates, with the types that a set of texts in
 * one language must fit. It is plain data: whoever uses a story picks the people, companies and
 * city and puts them in place of the letters in braces. The general stories stand in a list, while
 * the introduction and the conversation have fields of their own, so they can be found without a
 * search by kind.
 */
import type { LeadKind } from '@/prospects/records'
import { jobs } from './names'

/**
 * A piece of news. {p}, {q} and {r} stand for people, {c} and {d} for companies, {city} for the city. Each line is a
 * paragraph.
 */
export interface Story {
  /**
   * The news list uses HNW, EJC and EF. EI and LIFE occur only in the two separate stories.
   */
  kind: LeadKind
  /**
   * Takes the same placeholders as the lines. A letter has to get one value for the whole story:
   * in “{p} will lead {c}”, the paragraphs go on about the same {p} and {c}.
   */
  title: string
  /**
   * May be empty, as in the conversation, which consists of a title alone.
   */
  lines: string[]
  /** In millions of dollars. */
  amount?: number
  /** Replaces the city when the news is about several places. */
  places?: string[]
}

/** All texts of one language. */
export interface Stories {
  news: Story[]
  /** News from the user's own contacts. */
  introduction: Story
  conversation: Story
  /** Job titles. */
  jobs: string[]
}

/**
 * Each HNW story here has an amount, and the other kinds have none; 7.5 stands for 7,500,000
 * dollars. The story with three places is also the only news that never mentions {city}, so
 * nothing in its text contradicts the list. Job titles come straight from the shared array in
 * names, not from a copy, so changing them here would change them there.
 */
export const englishStories: Stories = {
  news: [
    {
      kind: 'HNW',
      title: '{c} finds investors for its second site',
      amount: 7.5,
      lines: [
        'The money is for a second site in {city}, with room for sixty people. {d} takes part as well.',
        'The company hasn’t said who sold shares in this round.',
      ],
    },
    {
      kind: 'EJC',
      title: '{p} will lead {c}',
      lines: [
        '{c} has chosen a new head: {p} begins in {city} next month, after nine years with {d}.',
        'The board wanted somebody who “asks before deciding”. {p} has asked for a desk near the workshop.',
      ],
    },
    {
      kind: 'EF',
      title: '{p} gives the old boathouse back to {city}',
      lines: [
        'The boathouse on the north shore opens again this summer. {p} has paid for the roof, the landing stage and a teacher for the first three years.',
        'It is the third gift of this kind: a library and a choir came before.',
      ],
    },
    {
      kind: 'HNW',
      title: '{c} and {d} become one',
      amount: 112,
      lines: [
        'Two neighbours who have competed for decades will share one roof in {city}. The owners of {c} are paid half in cash and half in shares.',
        '{p}, {q} and {r} each held a third of the company.',
        'Customers shouldn’t notice anything, promises {q}, “apart from shorter queues”.',
      ],
    },
    {
      kind: 'HNW',
      title: 'Three families sell their vineyards',
      places: ['Okanagan Valley', 'Niagara', 'Sonoma'],
      amount: 19,
      lines: [
        'A fund for farmland has bought three vineyards at once. The families keep their houses, and the first row of vines in front of them.',
        '{p} speaks for the sellers.',
      ],
    },
    {
      kind: 'EJC',
      title: '{c} renews its management',
      lines: [
        'Three seats, three new names: {p} becomes head of finance at {c}, {q} takes over operations, and {r} comes back to {city} to lead research.',
        '{p} was with {d} before. {q} has been with the company since an apprenticeship there.',
        'The founder moves to the board “to listen more and talk less”.',
      ],
    },
    {
      kind: 'HNW',
      title: '{c} is sold to {d}',
      amount: 48,
      lines: [
        'After thirty-one years at the same address, {c} has found a new owner. {d} takes over all four sites in {city} and keeps the name on the door.',
        '{p}, who founded the company with a loan from an aunt, will stay for one more year. “Then I’ll learn to sail,” says {p}.',
        '{q} looked after the negotiations and holds a fifth of the shares.',
        'Neither {p} nor {q} wanted to talk about what they will do with the proceeds.',
      ],
    },
    {
      kind: 'EF',
      title: '{p} sells a collection of clocks',
      lines: [
        'Two hundred clocks, all of them running: the collection of {p} was sold in {city} on Saturday, in one lot and in eleven minutes.',
        '“My house is very quiet now,” says {p}, who is looking for a project for the next ten years.',
      ],
    },
  ],
  introduction: {
    kind: 'EI',
    title: '{p} would like to meet you',
    lines: ['A client of yours has suggested an introduction to {p}, who has moved to {city} to work for {c}.'],
  },
  conversation: { kind: 'LIFE', title: 'A conversation with {p} goes on', lines: [] },
  jobs,
}
