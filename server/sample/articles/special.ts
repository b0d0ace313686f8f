/*
 * Supplies the articles that the topics can't produce, and details for some that they do.
 * writeLibrary looks in detailsByTitle by exact title while it generates; a key that matches no
 * title simply has no effect. Afterwards it calls specialArticles and hands over its own function
 * from an age in hours to a date. The articles there are rows of stream, age and fields. Small
 * helpers fill in what many rows share, and the last step adds ids, domain, dates and statistics,
 * which a row's own fields can replace. detailsByTitle is not applied to these rows.
 */
import type { Article, SharingPermissions } from '@/articles/types/Article'
import { figuresOf, slug } from './topic'

/** What is special about single articles of the library. */
export const detailsByTitle: Record<string, Partial<Article> & { hours?: number; picture?: string }> = {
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
  'Nous ouvrons un bureau à Lyon ce printemps': { hours: 3, picture: 'skyline-sky-1' },
  'Meet the team behind our sustainability report': { hours: 49, picture: 'landscape-peach-1' },
}

/**
 * only puts this very object into each result, not a copy, so writing to it through one article
 * would change the others too.
 */
const everyNetwork = { linkedin: true, twitter: true, facebook: true, instagram: true }

/**
 * Starts with the three channels off and lets the argument turn some on: only({ email: true })
 * leaves just e-mail, and only({}) leaves none. The networks stay true even while social is false,
 * so socialNetworkPermissions alone doesn't tell whether social sharing is open.
 */
const only = (channels: Partial<SharingPermissions>): SharingPermissions => ({
  social: false,
  email: false,
  sms: false,
  socialNetworkPermissions: everyNetwork,
  ...channels,
})

/** One article for each state that the client can show: stream, age in hours, and fields. */
export function specialArticles(origin: string, at: (hours: number) => string): Article[] {
  // Some rows pass this straight to map, which also hands over an index. A second parameter here
  // would receive that index.
  const picture = (seed: string) => `${origin}/pictures/article/${seed}.svg`
  // Follows the form of the links in writeLibrary: /read/, the site, then the slug. The site is
  // the one that the last step sets as Domain.
  const page = (name: string) => `${origin}/read/northlight.example/${name}`

  // Sets no Link. The rows with pictures or a video stay without one, the checklist adds the
  // address of its PDF, and text adds a page.
  const post = (Title: string, Content: string, seed: string) => ({
    Title,
    origTitle: Title,
    Content,
    Image: picture(seed),
  })
  // The link uses the same slug as the auid further down, so both follow a change of title. 'Fund
  // note: why we hold fewer utilities' gives fund-note-why-we-hold-fewer-utilities.
  const text = (title: string, terms: string, seed: string) => ({
    ...post(title, terms, seed),
    Link: page(slug(title)),
  })

  // The slug of the first headline in companyNews, written out by hand. If that headline changes,
  // this has to follow, or the seminar's comment links to a page that no article has.
  const seminar = page('we-are-opening-our-new-office-in-lyon-this-spring')
  // slug removes accents, so the 'à' of the French title is a plain 'a' here.
  const seminarFR = page('nous-ouvrons-un-bureau-a-lyon-ce-printemps')

  // A negative age lies ahead: at(-72) is in three days and at(-96) in four, while at(168) was a
  // week ago. The rows may stand in any order, because writeLibrary sorts by CreatedOn. The row of
  // 500 * 24 hours is older than anything from a shelf, where 223 days is the limit. The title of
  // the fund note stands again in withdrawnTitles, so change both together.
  const entries: [sid: string, hours: number, article: Partial<Article>][] = [
    [
      's-news',
      98,
      {
        ...post('Volunteer day in pictures', 'company, society', 'circles-moss-1'),
        addedImage: true,
        shareFormat: 'media',
        Images: ['circles-moss-1', 'leaves-sage-2', 'table-peach-3'].map(picture),
      },
    ],
    [
      's-news',
      30,
      {
        ...post('Two minutes with our head of advice', 'people, advice', 'paths-plum-4'),
        Description: 'Amara Diallo on the question that she asks first.',
        video: true,
        shareFormat: 'media',
        videoUrl: `${origin}/media/head-of-advice.mp4`,
      },
    ],
    [
      's-news',
      52,
      {
        ...post('The retirement checklist, ready to print', 'retirement, planning', 'chart-sage-5'),
        Description: 'Three pages to fill in at the kitchen table.',
        shareFormat: 'pdf',
        Link: `${origin}/documents/retirement-checklist.pdf`,
      },
    ],
    [
      's-news',
      75,
      {
        comment:
          'Thank you to everybody who came to our open morning. The coffee was gone by nine, the questions were not.',
      },
    ],
    [
      's-news',
      77,
      {
        comment: `Our spring seminar is open for registration. Bring a question, and somebody whom the answer concerns. ${seminar}`,
        commentURL: seminar,
      },
    ],

    [
      's-markets',
      6,
      {
        ...text('Our half-year outlook: fewer surprises, better questions', 'outlook, markets', 'chart-sky-1'),
        hasAdminComment: true,
        comment: 'Our outlook for the second half is here. Page two is the one to read.',
        suggestedComments: [
          'Our outlook for the second half is here. Page two is the one to read.',
          'Fewer forecasts, better questions: what our research desk expects, and what it doesn’t know.',
        ],
      },
    ],
    [
      's-markets',
      11,
      {
        ...text(
          'Investing with a conscience: what our fund holds, and why',
          'sustainability, investing',
          'leaves-moss-2',
        ),
        HashtagsAndMentions: ['#sustainableinvesting', '#northlight'],
        LockHashtagsAndMentions: true,
      },
    ],
    [
      's-markets',
      14,
      {
        ...text('Rates on hold: what a pause means for savers', 'interest rates', 'paths-ink-3'),
        networkSuggestedComments: {
          LinkedIn: 'The central bank waits, and so can you. Our research desk on what a pause means for savers.',
          Twitter: 'Rates on hold. What that means for savers, in two minutes.',
          Facebook: 'No change in interest rates today. Here is what that means at the kitchen table.',
        },
      },
    ],
    [
      's-markets',
      18,
      {
        ...text('Our half-year results: a record number of first appointments', 'company results', 'skyline-dusk-4'),
        forceScheduleDate: at(-72),
      },
    ],
    [
      's-markets',
      20,
      { ...text('Tax calendar: the dates that matter this month', 'tax', 'tiles-sand-5'), inActiveDate: at(168) },
    ],
    [
      's-markets',
      23,
      {
        ...text('The savings report: what households put aside this year', 'saving', 'chart-plum-6'),
        activeDate: at(-96),
      },
    ],
    ['s-markets', 26, text('Fund note: why we hold fewer utilities', 'investing', 'paths-sand-7')],
    // The picture is missing. The stream is off at first, because a lost picture looks like a fault.
    ['s-sport', 33, { ...text('Our running map of the lake', 'sport', 'paths'), Image: `${origin}/pictures/lost.png` }],
    ['s-markets', 36, text('Five charts for your next client evening', 'markets, events', 'chart-dusk-8')],
    [
      's-markets',
      40,
      {
        ...text('Two of our funds become one: answers for their holders', 'investing', 'table-sky-9'),
        sharingPermissions: only({ email: true }),
      },
    ],
    [
      's-markets',
      43,
      {
        ...text('How we rate a fund manager', 'investing', 'tiles-ink-1'),
        sharingPermissions: only({}),
      },
    ],
    [
      's-markets',
      46,
      {
        ...text('In conversation: pensions at breakfast', 'pensions', 'table-dusk-2'),
        comment: 'A pleasure to talk with Amara Diallo about pensions, porridge and patience.',
        linkedinMentions: [{ mention: 'Amara Diallo', vanityName: 'amara-diallo' }],
      },
    ],

    // The same article in two streams.
    ['s-markets', 28, text('What clients and advisers expect of each other', 'client trust', 'circles-sky-3')],
    ['s-partners', 28, text('What clients and advisers expect of each other', 'client trust', 'circles-sky-3')],

    // The same kinds in French.
    [
      's-news-fr',
      30,
      {
        ...post('Deux minutes avec notre responsable du conseil', 'équipe, conseil', 'paths-plum-4'),
        Description: 'Amara Diallo parle de la question qu’elle pose en premier.',
        video: true,
        shareFormat: 'media',
        videoUrl: `${origin}/media/head-of-advice.mp4`,
      },
    ],
    [
      's-news-fr',
      52,
      {
        ...post('Notre journée de bénévolat en images', 'entreprise, société', 'circles-moss-2'),
        addedImage: true,
        shareFormat: 'media',
        Images: ['circles-moss-2', 'leaves-sage-2', 'table-peach-3'].map(picture),
      },
    ],
    [
      's-news-fr',
      75,
      {
        comment:
          'Merci à toutes les personnes venues à notre matinée portes ouvertes. À neuf heures, il n’y avait plus de café, mais encore bien des questions.',
      },
    ],

    [
      's-news-fr',
      77,
      {
        comment: `Les inscriptions à notre séminaire de printemps sont ouvertes. Venez avec une question. ${seminarFR}`,
        commentURL: seminarFR,
      },
    ],
    [
      's-markets-fr',
      6,
      {
        ...text(
          'Nos perspectives : moins de surprises, de meilleures questions',
          'perspectives, marchés',
          'chart-sky-1',
        ),
        hasAdminComment: true,
        comment: 'Nos perspectives pour le second semestre sont là. La page deux est la plus utile.',
        suggestedComments: [
          'Nos perspectives pour le second semestre sont là. La page deux est la plus utile.',
          'Moins de prévisions, de meilleures questions : ce que notre équipe attend, et ce qu’elle ignore.',
        ],
      },
    ],
    [
      's-markets-fr',
      11,
      {
        ...text('Investir selon ses valeurs : ce que contient notre fonds', 'durabilité, placements', 'leaves-moss-2'),
        HashtagsAndMentions: ['#investissementdurable', '#northlight'],
        LockHashtagsAndMentions: true,
      },
    ],
    [
      's-markets-fr',
      14,
      {
        ...text('Taux inchangés : ce que cela signifie pour les épargnants', 'taux d’intérêt, épargne', 'paths-ink-3'),
        networkSuggestedComments: {
          LinkedIn: 'La banque centrale attend, et vous le pouvez aussi. Le point de vue de notre équipe de recherche.',
          Twitter: 'Taux inchangés : ce que cela change pour votre épargne, en deux minutes.',
          Facebook: 'Les taux ne bougent pas aujourd’hui. Voici ce que cela veut dire autour de la table.',
        },
      },
    ],
    [
      's-markets-fr',
      18,
      {
        ...text('Nos résultats : un nombre record de premiers rendez-vous', 'résultats', 'skyline-dusk-4'),
        forceScheduleDate: at(-72),
      },
    ],

    // Only links lead to these articles.
    ['s-news', 500 * 24, text('How we answer the phone', 'service', 'table-ink-4')],
    [
      's-owners',
      24,
      {
        ...text('When a client asks who comes after you', 'succession', 'landscape-ink-5'),
        advisorCanShare: true,
        delegateAdvisorsWithMatchingTags: [{ oid: 'u-owner', firstName: 'Daniel', lastName: 'Roth' }],
      },
    ],
    ['s-elsewhere', 24, { ...text('News of another organisation', 'company', 'skyline-peach-6'), cid: 'c-elsewhere' }],
  ]

  // Chosen shelves set activeDate to the date of publishing. Here it stays absent unless the row
  // brings it, as the savings report does with a date four days ahead.
  return entries.map(([sid, hours, article]) => {
    // A row with only a comment has no title, so its age makes the name: 75 and 77 in 's-news'
    // become comment-75 and comment-77. Two such rows of the same age in one stream would get the
    // same auid.
    const name = slug(article.Title ?? `comment-${hours}`)
    // The stream is part of auid but not of artid. The article that stands in both 's-markets' and
    // 's-partners' thus has two auids but one artid, and equal statistics, since these depend on
    // the name alone. The row is spread last, which lets the one in 's-elsewhere' replace cid.
    return {
      auid: `${sid}-${name}`,
      artid: `northlight-${name}`,
      cid: 'c-northlight',
      sid,
      Domain: 'northlight.example',
      CreatedOn: at(hours),
      lastUpdatedOn: at(hours),
      statistics: figuresOf(name),
      ...article,
    }
  })
}

/** The organisation withdrew them after they were published. */
export const withdrawnTitles = new Set(['Fund note: why we hold fewer utilities'])
