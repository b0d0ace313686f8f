/*
 * Turns the summary of a user's year into the cards of a review. `reviewCards` asks one function
 * for each kind of card, joins the answers in a fixed order and keeps only the first few of each
 * kind. These functions list their candidates by priority, and a condition that isn't met leaves
 * an empty value in the card's place. `cardOf` finds a card's texts by its key. Besides the
 * summary, the user's settings decide which cards apply, so both must be loaded before the call.
 */
import {
  Award,
  Bell,
  Globe,
  Hash,
  Mail,
  MapPin,
  MousePointerClick,
  Network as NetworkIcon,
  Repeat,
  Share2,
  Sprout,
  Star,
  TrendingUp,
  Users,
} from '@lucide/vue'
import type { Component } from 'vue'
import { openers } from '@/articles/openers'
import { networkNames } from '@/articles/targets'
import type { CardItem } from '@/articles/types/CardItem'
import { langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import { showCustomSearch, user } from '@/session/UserData'
import { formatNumber, formatPercent } from '@/ui/format/texts'
import type { Figure } from '../overview/figures'
import { oneDecimal, ratio } from '../ratios'
import type { YearInReviewSummary } from './summary'

/** A fact about the year, or advice for the next. */
interface ReviewCard {
  icon: Component
  name: string
  text: string
  help?: string
  article?: CardItem
  /** The account that the figures are about. */
  account?: { pic?: string; handle?: string }
  figures?: Figure[]
  large?: string
  list?: string[]
  actions?: { text: string; act: () => unknown }[]
}

type MaybeCard = ReviewCard | false | undefined

const leadTo = (text: string, route: string) => [{ text, act: () => go(route) }]

const texts = () => langDoc.yearInReview
type Words = ReturnType<typeof texts>
/**
 * The keys of cards are derived from the texts: `bestArticleAria` makes `bestArticle` a valid key.
 * A key without such a text doesn't compile.
 */
type CardKey = { [Key in keyof Words]: Key extends `${infer Card}Aria` ? Card : never }[keyof Words]

/** A card with its own texts, of which some are put together by the caller. */
function cardOf(key: CardKey, icon: Component, more: Partial<ReviewCard>): ReviewCard {
  // Typed more loosely than `texts()`, because some cards have no text or help under their key.
  const words: Partial<Record<string, string>> = texts()
  // `more` comes last, so a text that the caller has put together replaces the one found by key.
  return { icon, name: texts()[`${key}Aria`], text: words[`${key}Text`] ?? '', help: words[`${key}HelpText`], ...more }
}

const ENOUGH_ARTICLES = 5
/**
 * This number must be exceeded, while 5 articles and 40 readers are already enough.
 */
const ENOUGH_HITS = 10
const ENOUGH_READERS = 40

/**
 * Only one of these is kept in the end, so the organisation's best article appears just when the
 * user's own doesn't qualify.
 */
const articles = ({ mostReadArticle: own, shares, topClientArticle: best }: YearInReviewSummary): MaybeCard[] => [
  own &&
    !!shares &&
    shares.articles >= ENOUGH_ARTICLES &&
    (own.hitCount ?? 0) > ENOUGH_HITS &&
    cardOf('bestArticle', Star, {
      text: texts().bestArticleText1 + formatNumber(shares.articles) + texts().bestArticleText2,
      article: { ...own, client: false },
    }),
  best &&
    best.hitCount >= ENOUGH_READERS &&
    cardOf('bestClientArticle', Star, {
      text: texts().bestClientArticleText1 + formatNumber(best.hitCount) + texts().bestClientArticleText2,
      article: { ...best, client: true, shared: false },
    }),
]

const MANY_SHARES = 5

/** Of equal networks, the first counts. */
function favouriteNetwork({ networkPerformance: figures = {} }: YearInReviewSummary): MaybeCard {
  const used = (['LinkedIn', 'Facebook', 'Twitter'] as const)
    .map(key => ({ key, clicks: figures[`${key}Clicks`] ?? 0, shares: figures[`${key}Shares`] ?? 0 }))
    .filter(({ shares }) => shares)
  // Sorts a copy, since `sort` changes its array and `used` is needed again. Sorting is stable, so
  // a tie keeps the order LinkedIn, Facebook, Twitter. The list must not be empty here, which the
  // next check ensures before the first call.
  const most = (figure: (network: (typeof used)[number]) => number) =>
    [...used].sort((a, b) => figure(b) - figure(a))[0]!
  // With one network there is nothing to compare, and without clicks all ratios would be 0.
  if (used.length < 2 || !used.some(({ clicks }) => clicks)) return undefined

  const shared = most(({ shares }) => shares)
  const best = most(({ clicks, shares }) => ratio(clicks, shares))
  const clicked = most(({ clicks }) => clicks)
  const { networkSub1, networkSub2, networkSub3, networkText1, networkText2, networkText3, networkText4 } = texts()
  const account = user.settings.socialNetworks?.[best.key]
  // With 8 shares and 4 clicks on LinkedIn, and 2 shares and 6 clicks on Facebook, `shared` is
  // LinkedIn and `best` is Facebook (3 clicks per share against 0.5). As 8 is more than
  // `MANY_SHARES`, the text names both. Otherwise it gives the number of used networks and the one
  // with the most clicks.
  return cardOf('network', NetworkIcon, {
    text:
      shared !== best && shared.shares > MANY_SHARES
        ? networkText1 + networkNames[shared.key] + networkText2 + networkNames[best.key]
        : networkText3 + used.length + networkText4 + networkNames[clicked.key],
    account: { pic: account?.pic, handle: account?.handle },
    figures: [
      { value: formatNumber(best.clicks), text: networkSub1 },
      { value: formatNumber(best.shares), text: networkSub2 },
      { value: formatNumber(Math.round(ratio(best.clicks, best.shares) * 100) / 100), text: networkSub3 },
    ],
  })
}

const TERMS = 3
const MANY_DOMAINS = 10
/** Readers from there are machines. */
const dataCentres = ['Boardman, OR, US', 'Ashburn, VA, US']

function favourites(summary: YearInReviewSummary): MaybeCard[] {
  // Just the first domain is used; it is undefined when the list is empty or missing.
  const { readerLocations = [], topClientTerms: terms = [], topDomains: [domain] = [], totalDomains = 0 } = summary
  const hasInterestStream = Object.values(user.settings.artStreams ?? {}).some(({ type }) => type === 'PROF')
  const names = terms.map(({ Term }) => Term)
  // The first place that isn't a data centre. The card also needs a second entry in the list, and
  // there data centres do count.
  const place = readerLocations.find(({ location }) => location && !dataCentres.some(name => location.includes(name)))
  const { domainsSub1, domainsSub2, domainsText1, domainsText2, domainsText3 } = texts()
  return [
    favouriteNetwork(summary),
    hasInterestStream &&
      terms.length === TERMS &&
      terms[TERMS - 1]!['Click Engagement'] > 1 &&
      cardOf('terms', Hash, {
        text:
          texts().termsText1 + formatNumber(terms.reduce((sum, { Clicks }) => sum + Clicks, 0)) + texts().termsText2,
        list: names,
        actions: [
          { text: texts().termsBtn1, act: () => openers.streamConfig({ terms: names }) },
          ...(showCustomSearch()
            ? [{ text: texts().termsBtn2, act: () => go('main.search', { terms: names.join(', ') }) }]
            : []),
        ],
      }),
    domain &&
      totalDomains >= MANY_DOMAINS &&
      domain.engagement >= 1 &&
      cardOf('domains', Globe, {
        text:
          domainsText1 +
          totalDomains +
          domainsText2 +
          (domain.domain.includes('www') ? '' : 'www.') +
          domain.domain +
          domainsText3,
        figures: [
          { value: formatNumber(domain.shares), text: domainsSub2 },
          { value: formatNumber(domain.clicks), text: domainsSub1 },
        ],
      }),
    hasInterestStream && readerLocations.length > 1 && place && cardOf('location', MapPin, { large: place.location }),
  ]
}

const MUCH_GROWTH = 10

function growth({ readers }: YearInReviewSummary): MaybeCard[] {
  const { total = 0, totalPreviousYear: before = 0 } = readers ?? {}
  // From 100 readers to 120 is 20 %. Without readers in the year before, `ratio` gives 0, so there
  // is no card.
  const more = Math.round(ratio(total - before, before) * 100)
  return [
    more >= MUCH_GROWTH &&
      cardOf('audienceGrown', TrendingUp, {
        figures: [{ value: formatPercent(more), text: texts().audienceGrownSub }],
      }),
  ]
}

/**
 * The highest rank divided by the number of ranked users. Among six or fewer nobody gets an award,
 * because even rank 1 of 6 is 0.17.
 */
const TOP = 0.15

/** Figures with which the user is among the best of the organisation. */
function awards({ clickShare, readers, repeatReaders, shares }: YearInReviewSummary): MaybeCard[] {
  // A missing standing, or a 0 in its total, rank or count, gives no card. This also keeps the
  // division from having 0 below the line.
  const award = (
    key: 'clickShare' | 'repeatReaders' | 'readers' | 'shares',
    icon: Component,
    standing: { total: number; rank: number; count: number; average: number } | undefined,
    write: (value: number) => string = formatNumber,
  ): MaybeCard =>
    !!standing?.total &&
    !!standing.rank &&
    !!standing.count &&
    standing.rank / standing.count <= TOP &&
    cardOf(key, icon, {
      figures: [
        { value: write(standing.total), text: texts()[`${key}Sub1`] },
        { value: oneDecimal(standing.average), text: texts()[`${key}Sub2`] },
      ],
    })
  // The order matters, as only the first two are kept. `clickShare` has a ratio instead of a
  // total, and that is written with one decimal.
  return [
    award('clickShare', MousePointerClick, clickShare && { ...clickShare, total: clickShare.ratio }, oneDecimal),
    award('repeatReaders', Repeat, repeatReaders),
    award('readers', Users, readers),
    award('shares', Award, shares),
  ]
}

const FEW_SHARES = 5
const ENOUGH_NETWORKS = 3

function improvements({ shares, weeksShared }: YearInReviewSummary): MaybeCard[] {
  const { notifications, socialNetworks = {} } = user.settings
  // `extraNetworks` is taken out so that it doesn't count as a connected network.
  const { extraNetworks: _, ...networks } = socialNetworks
  const connected = Object.values(networks).filter(network => network?.valid).length
  // Shares in 20 of 52 weeks are rare, in 26 they aren't. Without `weeksShared` nothing is
  // claimed.
  const rarely = !!weeksShared && ratio(weeksShared.total, weeksShared.weeks) < 0.5
  const { activeBtn, hardToReadBtn, notificationBtn, pushNotificationBtn } = texts()
  return [
    (shares?.total ?? 0) < FEW_SHARES &&
      cardOf('hardToRead', Share2, { actions: leadTo(hardToReadBtn, 'main.articles') }),
    !notifications?.reportNotify &&
      cardOf('notification', Mail, { actions: leadTo(notificationBtn, 'main.settings.notifications') }),
    connected < ENOUGH_NETWORKS && cardOf('active', Sprout, { actions: leadTo(activeBtn, 'main.settings.account') }),
    rarely &&
      !(notifications?.queuePushNotify && notifications.readPushNotify) &&
      cardOf('pushNotification', Bell, { actions: leadTo(pushNotificationBtn, 'main.settings.notifications') }),
  ]
}

/** Of each kind, only the first few cards that apply. */
export function reviewCards(summary: YearInReviewSummary): ReviewCard[] {
  // Filters before it cuts, so candidates that don't apply take no place.
  const first = (most: number, cards: MaybeCard[]) => cards.filter(card => !!card).slice(0, most)
  return [
    ...first(1, articles(summary)),
    ...first(4, favourites(summary)),
    ...first(1, growth(summary)),
    ...(user.settings.entTools ? first(2, awards(summary)) : []),
    ...first(1, improvements(summary)),
  ]
}
