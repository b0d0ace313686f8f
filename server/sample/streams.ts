/*
 * Makes the sample streams for several kinds of account, as records with the `sid` as key.
 * `stream` and `french` fill in what streams have in common, `interests` holds those that several
 * lists use, and `byId` turns a list into a record. The streams are built anew on each call, so
 * their periods count from that moment and one caller's changes to a stream don't reach another's.
 * The permissions in `all` are the exception: that one object is common to the streams that don't
 * bring their own.
 */
import type { Stream } from '@/session/types/Stream'
import { daysAgo, inDays } from './dates'

const all = { social: true, email: true, sms: true }

/**
 * `more` is spread last and replaces whole values. Nothing is merged into `all`, so `s-policy` has
 * to name all three permissions.
 */
const stream = (sid: string, title: string, type: Stream['type'], more: Partial<Stream> = {}): Stream => ({
  sid,
  title,
  type,
  lang: 'en',
  language: 'English',
  checked: true,
  count: 3,
  defaultSharingPermissions: all,
  ...more,
})

/**
 * Functions rather than objects, so that each list gets streams of its own.
 */
const interests = {
  professional: () => stream('s-prof', 'Professional', 'PROF', { searchType: 'PROF', count: 6, isPinned: true }),
  // This one has a count of 3 and no pin, unlike its English counterpart; `frenchStreams` raises
  // the count to 6 and pins it.
  professionalFrench: () =>
    stream('s-prof-fr', 'Professionnel', 'PROF', { searchType: 'PROF', lang: 'fr', language: 'Français' }),
  personal: () => stream('s-pers', 'Personal', 'PERS', { searchType: 'PERS' }),
}

/** The streams of a member: one of each kind that the client can show. */
export function clientStreams(): Record<string, Stream> {
  // The order here becomes the order of the keys. The periods last 30 days: in `s-campaign`, the
  // first runs from 5 days ago to 25 days ahead and the second starts a day later, so they don't
  // overlap.
  const streams = [
    stream('s-news', 'Company news', 'CORP'),
    interests.professional(),
    interests.professionalFrench(),
    interests.personal(),
    stream('s-markets', 'Market insights', 'curated', {
      isCurated: true,
      isApprovalRequired: true,
      searchType: 'COPS',
    }),
    stream('s-careers', 'Careers at Northlight', 'curated', { isCurated: true, bgColor: '#4A7FB5' }),
    stream('s-trending', 'Trending', 'curated', { isTrending: true, searchType: 'TREND' }),
    stream('s-partners', 'Partner blog', 'curated', { isFeed: true, isCurated: true }),
    stream('s-policy', 'Policy briefings', 'curated', {
      isCurated: true,
      defaultSharingPermissions: { social: false, email: false, sms: false },
    }),
    stream('s-required', 'Required reading', 'curated', {
      isCurated: true,
      isApprovalRequired: true,
      mandatory: true,
      isMandatory: true,
    }),
    stream('s-campaign', 'Spring campaign', 'curated', {
      isCurated: true,
      isAP: true,
      subscriptionPeriods: [
        { subID: 'p-1', startDate: daysAgo(5), endDate: inDays(25), isSubscribed: false },
        { subID: 'p-2', startDate: inDays(26), endDate: inDays(56), isSubscribed: false },
      ],
    }),
    stream('s-weekly', 'Weekly planner', 'curated', {
      isCurated: true,
      isAP: true,
      enrollAP: true,
      enrollAPDate: daysAgo(12),
      autoSubscribeToNewPeriods: true,
      networks: { LinkedIn: true, Twitter: false },
      subscriptionPeriods: [{ subID: 'p-3', startDate: daysAgo(12), endDate: inDays(18), isSubscribed: true }],
    }),
    stream('s-course', 'Ten steps to retirement', 'curated', {
      isCurated: true,
      isAP: true,
      enrollAP: true,
      enrollAPDate: daysAgo(20),
      isSequential: true,
      sequentialCadence: 7,
      networks: { LinkedIn: true },
    }),
    stream('s-sport', 'Sport and wellbeing', 'curated', { isCurated: true, checked: false }),
  ]
  return byId(streams)
}

/**
 * `more` comes after the language, so it could still replace it.
 */
const french = (sid: string, title: string, type: Stream['type'], more: Partial<Stream> = {}) =>
  stream(sid, title, type, { lang: 'fr', language: 'Français', ...more })

/** French streams are on, English ones are off at first. */
export function frenchStreams(): Record<string, Stream> {
  // The filter also drops `s-prof-fr`. That stream stands in the list below, and a second entry
  // from here would overwrite it with one that is switched off.
  const inEnglish = Object.values(clientStreams()).filter(({ lang }) => lang === 'en')
  return byId([
    french('s-news-fr', 'Nouvelles de Northlight', 'CORP'),
    { ...interests.professionalFrench(), count: 6, isPinned: true },
    french('s-markets-fr', 'Regard sur les marchés', 'curated', {
      isCurated: true,
      isApprovalRequired: true,
      searchType: 'COPS',
    }),
    french('s-trending-fr', 'Tendances', 'curated', { isTrending: true, searchType: 'TREND' }),
    french('s-practice-fr', 'Le métier de conseiller', 'curated', { isFeed: true, isCurated: true }),
    french('s-weekly-fr', 'La question du lundi', 'curated', {
      isCurated: true,
      isAP: true,
      enrollAP: true,
      enrollAPDate: daysAgo(12),
      networks: { LinkedIn: true },
      subscriptionPeriods: [{ subID: 'p-4', startDate: daysAgo(12), endDate: inDays(18), isSubscribed: true }],
    }),
    ...inEnglish.map(stream => ({ ...stream, checked: false, isPinned: false, enrollAP: false })),
  ])
}

/**
 * Both records have the English streams and `s-prof-fr`, and the later spread wins. So the English
 * ones are checked as `clientStreams` sets them, and `s-prof-fr` has a count of 3 and no pin. The
 * keys keep the places that `frenchStreams` gave them.
 */
export const allStreams = () => ({ ...frenchStreams(), ...clientStreams() })

/**
 * `s-prof` comes pinned from `interests` and loses the pin here, but keeps its count of 6.
 * `s-trending` has no `searchType`, unlike in `clientStreams`.
 */
export const consumerStreams = (): Record<string, Stream> =>
  byId([
    { ...interests.professional(), isPinned: false },
    interests.personal(),
    stream('s-trending', 'Trending', 'curated', { isTrending: true }),
  ])

export const frenchInterests = () => byId([interests.professionalFrench()])

/**
 * If a `sid` comes twice, the later stream wins. This constant stands below its users, which works
 * because they call it from inside functions; a call from above while the module loads would
 * throw.
 */
const byId = (streams: Stream[]) => Object.fromEntries(streams.map(entry => [entry.sid, entry]))
