import type { Article, SharingPermissions } from '../../../src/feed/types'

/** What is particular about some of the written articles, by headline. */
export const touches: Record<string, Partial<Article> & { hours?: number; picture?: string }> = {
  'Five questions to ask before your first advisory meeting': {
    picture: 'landscape-dusk-1',
    hours: 2,
    statistics: { clicks: 128, likes: 34, comments: 6, shares: 21 },
  },
  'What the new retirement rules mean for small employers': {
    picture: 'chart-sage-1',
    hours: 5,
    statistics: { clicks: 86, likes: 12, comments: 3, shares: 9 },
  },
  'Why clients stay: lessons from two hundred exit interviews': {
    picture: 'circles-plum-1',
    hours: 25,
    statistics: { clicks: 240, likes: 61, comments: 18, shares: 44 },
  },
  'We are opening our new office in Lyon this spring': { hours: 3, picture: 'skyline-sky-1' },
  'Meet the team behind our sustainability report': { hours: 49, picture: 'landscape-peach-1' },

  // Shared before.
  'The one-page financial plan that people actually read': { articleSharedCounts: { linkedInSharedCount: 1 } },
  'How to explain inflation to somebody who is worried about it': {
    articleSharedCounts: { linkedInSharedCount: 3, twitterSharedCount: 1, facebookSharedCount: 0 },
  },
}

const everyNetwork = { linkedin: true, twitter: true, facebook: true, instagram: true }

const only = (channels: Partial<SharingPermissions>): SharingPermissions => ({
  social: false,
  email: false,
  sms: false,
  socialNetworkPermissions: everyNetwork,
  ...channels,
})

/** One article for each state that the client has to know how to show. */
export function specialArticles(origin: string, at: (hours: number) => string): Article[] {
  const ids = new Map<string, number>()

  function article(sid: string, hours: number, more: Partial<Article>): Article {
    const n = (ids.get(sid) ?? 0) + 1
    ids.set(sid, n)
    const id = `${sid.slice(2)}-special-${n}`
    return {
      auid: `s-${id}`,
      artid: `northlight-${id}`,
      cid: 'c-northlight',
      sid,
      lang: 'en',
      ...(more.Title && { origTitle: more.Title }),
      Domain: 'northlight.example',
      CreatedOn: at(hours),
      lastUpdatedOn: at(hours),
      statistics: { clicks: 40, likes: 8, comments: 2, shares: 5 },
      ...more,
    }
  }
  const picture = (seed: string) => `${origin}/pictures/article/${seed}.svg`
  const page = (name: string) => `${origin}/read/northlight.example/${name}`

  const news: [hours: number, Partial<Article>][] = [
    [
      98,
      {
        Title: 'Volunteer day in pictures',
        Content: 'company, society',
        addedImage: true,
        shareFormat: 'media',
        Image: picture('circles-moss-1'),
        Images: ['circles-moss-1', 'leaves-sage-2', 'table-peach-3'].map(picture),
      },
    ],
    [
      30,
      {
        Title: 'Two minutes with our head of advice',
        Description: 'Amara Diallo on the question that she asks first.',
        Content: 'people, advice',
        video: true,
        shareFormat: 'media',
        videoUrl: `${origin}/media/head-of-advice.mp4`,
        Image: picture('paths-plum-4'),
      },
    ],
    [
      52,
      {
        Title: 'The retirement checklist, ready to print',
        Description: 'Three pages to fill in at the kitchen table.',
        Content: 'retirement, planning',
        shareFormat: 'pdf',
        Link: `${origin}/documents/retirement-checklist.pdf`,
        Image: picture('chart-sage-5'),
      },
    ],
    [
      75,
      {
        comment:
          'Thank you to everybody who came to our open morning. The coffee was gone by nine, the questions were not.',
      },
    ],
    [
      77,
      {
        comment:
          'Our spring seminar is open for registration. Bring one question, and somebody who will be affected by the answer.',
        commentURL: page('spring-seminar'),
      },
    ],
  ]

  const research: [hours: number, Partial<Article>][] = [
    [
      6,
      {
        Title: 'Our half-year outlook: fewer surprises, better questions',
        Content: 'outlook, markets',
        Image: picture('chart-sky-1'),
        hasAdminComment: true,
        comment: 'Our outlook for the second half is here. Page two is the one to read.',
        suggestedComments: [
          'Our outlook for the second half is here. Page two is the one to read.',
          'Fewer forecasts, better questions: what our research desk expects, and what it doesn’t know.',
        ],
      },
    ],
    [
      11,
      {
        Title: 'Investing with a conscience: what our fund holds, and why',
        Content: 'sustainability, investing',
        Image: picture('leaves-moss-2'),
        HashtagsAndMentions: ['#sustainableinvesting', '#northlight'],
        LockHashtagsAndMentions: true,
      },
    ],
    [
      14,
      {
        Title: 'Rates on hold: a comment for each of your networks',
        Content: 'interest rates',
        Image: picture('paths-ink-3'),
        networkSuggestedComments: {
          LinkedIn: 'The central bank waits, and so can you. Our research desk on what a pause means for savers.',
          Twitter: 'Rates on hold. What that means for savers, in two minutes.',
          Facebook: 'No change in interest rates today. Here is what that means at the kitchen table.',
        },
      },
    ],
    [
      18,
      {
        Title: 'Results day: please share on the morning itself',
        Content: 'company results',
        Image: picture('skyline-dusk-4'),
        forceScheduleDate: at(-72),
      },
    ],
    [
      20,
      {
        Title: 'Our tax calendar: valid until last Friday',
        Content: 'tax',
        Image: picture('tiles-sand-5'),
        inActiveDate: at(48),
      },
    ],
    [
      23,
      {
        Title: 'Coming on Monday: the new savings report',
        Content: 'saving',
        Image: picture('chart-plum-6'),
        activeDate: at(-96),
      },
    ],
    [26, { Title: 'A fund note that has been withdrawn', Content: 'investing', Image: picture('paths-sand-7') }],
    [33, { Title: 'The chart that went missing', Content: 'markets', Image: `${origin}/pictures/lost.png` }],
    [
      36,
      {
        Title: 'Five charts for your next client evening',
        Content: 'markets, events',
        Image: picture('chart-dusk-8'),
        articleSharedCounts: { linkedInSharedCount: 1, scheduledAt: at(-40) },
      },
    ],
    [
      40,
      {
        Title: 'For clients only: questions about the merger of two funds',
        Content: 'investing',
        Image: picture('table-sky-9'),
        sharingPermissions: only({ email: true }),
      },
    ],
    [
      43,
      {
        Title: 'For your own reading: how we rate a fund manager',
        Content: 'investing',
        Image: picture('tiles-ink-1'),
        sharingPermissions: only({}),
      },
    ],
    [
      46,
      {
        Title: 'In conversation: pensions at breakfast',
        Content: 'pensions',
        Image: picture('table-dusk-2'),
        comment: 'A pleasure to talk with Amara Diallo about pensions, porridge and patience.',
        linkedinMentions: [{ mention: 'Amara Diallo', vanityName: 'amara-diallo' }],
      },
    ],
  ]

  const twice = {
    Title: 'One survey, two audiences: what clients and advisers expect of each other',
    Content: 'client trust, service',
    Image: picture('circles-sky-3'),
  }
  // Links lead to these: one that only the library still has, one for account owners, one of another organisation.
  const linked = [
    article('s-news', 24 * 500, {
      Title: 'How we answer the phone',
      Content: 'service',
      Image: picture('table-ink-4'),
    }),
    article('s-owners', 24, {
      Title: 'For senior advisers: talking about succession',
      Content: 'succession',
      Image: picture('landscape-ink-5'),
      advisorCanShare: true,
      delegateAdvisorsWithMatchingTags: [{ oid: 'u-owner', firstName: 'Daniel', lastName: 'Roth' }],
    }),
    article('s-elsewhere', 24, {
      Title: 'News of another organisation',
      Content: 'company',
      cid: 'c-elsewhere',
      Domain: 'elsewhere.example',
      Image: picture('skyline-peach-6'),
    }),
  ]

  const withLink = (entry: Article): Article =>
    entry.Link || !entry.Title || entry.addedImage || entry.video
      ? entry
      : { ...entry, Link: `${origin}/read/${entry.Domain}/special-${entry.auid}` }
  return [
    ...news.map(([hours, more]) => article('s-news', hours, more)),
    ...research.map(([hours, more]) => article('s-markets', hours, more)),
    ...['s-markets', 's-partners'].map(sid => article(sid, 28, { ...twice, Link: page('one-survey') })),
    ...linked,
  ].map(withLink)
}

/** The organisation has taken these back after they were published. */
export const withdrawn = new Set(['A fund note that has been withdrawn'])
