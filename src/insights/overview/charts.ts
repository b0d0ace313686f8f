/*
 * Turns the summary into plain data for four charts: labels, values, tips and mostly readings.
 * Each builder first makes one array of rows and derives its lists from that, so the same index
 * means the same bar in all of them; a filter must therefore work on the rows and not on a single
 * list. User settings decide which offers, types and networks appear. Numbers are formatted for
 * texts, but the values for the bars stay numbers.
 */
import { networkNames } from '@/articles/targets'
import { langDoc } from '@/session/LangService'
import type { EntTools } from '@/session/types/EntTools'
import { allowCompose, showImageUpload, user, validSocialNetwork } from '@/session/UserData'
import { formatNumber, labelled } from '@/ui/format/texts'
import { oneDecimal, percent, ratio } from '../ratios'
import type { ContentType, InsightSummary, OfferSummary, Responses } from '../records'

// `readings` are the texts that a screen reader reads in place of the bars.

const line = (name: string, value: number | string) =>
  labelled(name, typeof value === 'number' ? formatNumber(value) : value)
/**
 * Puts the value before the name and adds the tips after commas: 12, "Shares" and one tip "a" give
 * "12 Shares, a". A text as value is used as it is.
 */
const read = (name: string, value: number | string, tips: string[] = []) =>
  [`${typeof value === 'number' ? formatNumber(value) : value} ${name}`, ...tips].join(', ')

export const showsOffers = () => !!user.settings.entTools?.allowOffers

/**
 * Each row is one bar, either whole or stacked from two parts. The two series hold the lower and
 * the light part of every bar.
 */
export function activityChart(summary: InsightSummary, { offers }: OfferSummary) {
  const texts = langDoc.topPosts
  const { articles, clicks, comments, likes, media, repeatReaders, shares, totalReaders } = summary
  // `parts` has exactly two entries or is missing, since the series below read the first and the
  // second. With 8 articles and 2 media the content row has a total of 10 and is drawn as 8 and 2;
  // 5 shares have no parts and are drawn as 5 and 0.
  const rows: { name: string; total: number; parts?: { name: string; value: number }[] }[] = [
    {
      name: texts.content,
      total: articles + media,
      parts: [
        { name: texts.articlesT, value: articles },
        { name: texts.media, value: media },
      ],
    },
    { name: texts.shares, total: shares },
    { name: texts.clicks, total: clicks },
    { name: texts.likesAndComments, total: likes + comments },
    {
      name: texts.readers,
      total: totalReaders,
      parts: [
        { name: texts.oneTimeReaders, value: totalReaders - repeatReaders },
        { name: texts.repeatReadersText, value: repeatReaders },
      ],
    },
  ]
  // An `offers` of 0 still gets its bar; just a missing number leaves it out.
  if (offers !== undefined && showsOffers()) rows.push({ name: texts.offers, total: offers })
  // Gives no lines for a row without parts, so its tip is the total alone.
  const linesOf = ({ parts = [] }: (typeof rows)[number]) => parts.map(({ name, value }) => line(name, value))
  return {
    labels: rows.map(({ name }) => name),
    series: [
      { name: '', values: rows.map(({ parts, total }) => parts?.[0]!.value ?? total) },
      { name: '', values: rows.map(({ parts }) => parts?.[1]!.value ?? 0), light: true },
    ],
    readings: rows.map(row => read(row.name, row.total, linesOf(row))),
    tips: rows.map(row => [line(texts.total, row.total), ...linesOf(row)]),
  }
}

/** The types of content that the user may share; none for a user who only shares articles, with nothing to compare. */
function contentTypes(): { type: ContentType; name: string }[] {
  const texts = langDoc.topPosts
  const tools: Partial<EntTools> = user.settings.entTools ?? {}
  // Composing or editing is enough. Without either, the list is empty and so is the chart of
  // types.
  const writes = allowCompose() || !!tools.allowCustomEdit
  if (!writes) return []
  // An own video needs both permissions, whereas curated videos need just the one.
  const ownVideo = tools.allowFrontendVideoCompose && tools.allowFrontendShareVideoFromKaltura
  const list: { type: ContentType; name: string; allowed?: unknown }[] = [
    { type: 'article', name: texts.contentByTypeArticles, allowed: true },
    { type: 'pdf', name: texts.contentByTypePDF, allowed: tools.allowPdfCuration || tools.allowFrontendPdfCompose },
    { type: 'video', name: texts.contentByTypeVideo, allowed: tools.allowVideoCuration || ownVideo },
    { type: 'image', name: texts.contentByTypeImage, allowed: showImageUpload() || tools.allowCustomEdit },
    { type: 'text', name: texts.contentByTypeText, allowed: true },
  ]
  // The permissions may be undefined, which drops the type just as `false` does.
  return list.filter(({ allowed }) => allowed)
}

const interactionsOf = ({ comments, likes }: Responses) => likes + comments

export function typesChart(summary: InsightSummary) {
  const texts = langDoc.topPosts
  // `type` is also the key of its figures in the summary, so a new type needs a field of the same
  // name there.
  const rows = contentTypes().map(({ name, type }) => ({ name, type, figures: summary[type] }))
  // Adds up the listed types alone, so the percentages refer to what the chart shows and not to
  // all shares of the summary.
  const total = rows.reduce((sum, { figures }) => sum + figures.shares, 0)
  return {
    labels: rows.map(({ name }) => name),
    values: rows.map(({ figures }) => figures.shares),
    tips: rows.map(({ figures, type }) => {
      // Clicks are shown for articles and PDFs; the other types get the text for "not available"
      // in place of a number.
      const hasLink = type === 'article' || type === 'pdf'
      return [
        `${percent(figures.shares, total)}${texts.sharePercentage}`,
        line(texts.shares, figures.shares),
        line(texts.clicks, hasLink ? figures.clicks : texts.NA),
        line(texts.likesAndComments, interactionsOf(figures)),
        line(texts.engagementRatio, oneDecimal(ratio(figures.clicks + interactionsOf(figures), figures.shares))),
      ]
    }),
  }
}

/** Clicks, and likes and comments, for each share on a network. */
export function networksChart(summary: InsightSummary) {
  const texts = langDoc.topPosts
  const { entTools, socialNetworks } = user.settings
  const { extraNetworks, facebook, instagram, linkedIn, twitter } = summary
  // `hasClicks` is left out where it is true and gets its default further down. The zeros for the
  // extra networks stand before the spread, so numbers that were sent win, and missing likes or
  // comments don't turn the sums into NaN.
  const all: { name: string; figures: Responses; connected: boolean; hasClicks?: false }[] = [
    { name: networkNames.LinkedIn, figures: linkedIn, connected: validSocialNetwork('LinkedIn') },
    { name: networkNames.Facebook, figures: facebook, connected: validSocialNetwork('Facebook') },
    { name: networkNames.Twitter, figures: twitter, connected: validSocialNetwork('Twitter') },
    { name: networkNames.IG, figures: instagram, connected: validSocialNetwork('IG'), hasClicks: false },
    {
      name: langDoc.social.extraNetworks,
      figures: { likes: 0, comments: 0, ...extraNetworks },
      connected: !!entTools?.hasExtraNetworks && !!socialNetworks?.extraNetworks,
    },
  ]
  // A network that is no longer connected stays in the chart when it has shares.
  const rows = all
    .filter(({ connected, figures }) => connected || figures.shares > 0)
    .map(({ name, figures, hasClicks = true }) => {
      // Where a network has no clicks to show, 0 keeps its bar to likes and comments and keeps the
      // clicks out of the ratio.
      const byClicks = hasClicks ? ratio(figures.clicks, figures.shares) : 0
      const byInteractions = ratio(interactionsOf(figures), figures.shares)
      const tips = [
        line(texts.shares, figures.shares),
        line(texts.clicks, hasClicks ? figures.clicks : texts.NA),
        line(texts.likesAndComments, interactionsOf(figures)),
      ]
      // The two ratios are added first and shortened to one decimal once, for the texts. The bars
      // use the unshortened ones.
      return { name, byClicks, byInteractions, tips, value: oneDecimal(byClicks + byInteractions) }
    })
  // The reading starts with the ratio, so its tips don't repeat it. The visible tips have no such
  // start and get the ratio as their last line.
  return {
    labels: rows.map(({ name }) => name),
    series: [
      { name: texts.clicks, values: rows.map(({ byClicks }) => byClicks) },
      { name: texts.likesAndComments, values: rows.map(({ byInteractions }) => byInteractions), light: true },
    ],
    readings: rows.map(({ name, tips, value }) => read(name, value, tips)),
    tips: rows.map(({ tips, value }) => [...tips, line(texts.engagementRatio, value)]),
  }
}

/** How many shares to single people were opened. */
export function directChart({ deviceShare: { clicks, shares } }: InsightSummary) {
  // One text serves the second reading and both tips. For 3 clicks and 12 shares it contains
  // "3/12".
  const text = labelled(langDoc.emailSMS.clicked, `${formatNumber(clicks)}/${formatNumber(shares)}`)
  return {
    labels: [langDoc.topPosts.shares, langDoc.emailSMS.read],
    series: [{ name: '', values: [shares, clicks] }],
    readings: [read(langDoc.topPosts.shares, shares), text],
    tips: [[text], [text]],
  }
}
