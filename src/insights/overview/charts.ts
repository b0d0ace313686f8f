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
const read = (name: string, value: number | string, tips: string[] = []) =>
  [`${typeof value === 'number' ? formatNumber(value) : value} ${name}`, ...tips].join(', ')

export const showsOffers = () => !!user.settings.entTools?.allowOffers

export function activityChart(summary: InsightSummary, { offers }: OfferSummary) {
  const texts = langDoc.topPosts
  const { articles, clicks, comments, likes, media, repeatReaders, shares, totalReaders } = summary
  const oneTime = totalReaders - repeatReaders
  const rows: [name: string, first: number, second?: number, tips?: string[]][] = [
    [texts.content, articles, media, [line(texts.articlesT, articles), line(texts.media, media)]],
    [texts.shares, shares],
    [texts.clicks, clicks],
    [texts.likesAndComments, likes + comments],
    [
      texts.readers,
      oneTime,
      repeatReaders,
      [line(texts.oneTimeReaders, oneTime), line(texts.repeatReadersText, repeatReaders)],
    ],
  ]
  if (offers !== undefined && showsOffers()) rows.push([texts.offers, offers])
  return {
    labels: rows.map(([name]) => name),
    series: [
      { name: '', values: rows.map(([, first]) => first) },
      { name: '', values: rows.map(([, , second = 0]) => second), light: true },
    ],
    readings: rows.map(([name, first, second = 0, tips]) => read(name, first + second, tips)),
    tips: rows.map(([, first, second = 0, tips = []]) => [line(texts.total, first + second), ...tips]),
  }
}

/** The types of content that the user may share; none for a user who only shares articles, with nothing to compare. */
function contentTypes(): [type: ContentType, name: string][] {
  const texts = langDoc.topPosts
  const tools: Partial<EntTools> = user.settings.entTools ?? {}
  const writes = allowCompose() || !!tools.allowCustomEdit
  if (!writes) return []
  const pdf = tools.allowPdfCuration || tools.allowFrontendPdfCompose
  const ownVideo = tools.allowFrontendVideoCompose && tools.allowFrontendShareVideoFromKaltura
  const list: [ContentType, string, boolean][] = [
    ['article', texts.contentByTypeArticles, true],
    ['pdf', texts.contentByTypePDF, !!pdf],
    ['video', texts.contentByTypeVideo, !!(tools.allowVideoCuration || ownVideo)],
    ['image', texts.contentByTypeImage, showImageUpload() || !!tools.allowCustomEdit],
    ['text', texts.contentByTypeText, true],
  ]
  return list.filter(([, , allowed]) => allowed).map(([type, name]) => [type, name])
}

const interactionsOf = ({ comments, likes }: Responses) => likes + comments

export function typesChart(summary: InsightSummary) {
  const texts = langDoc.topPosts
  const types = contentTypes()
  const total = types.reduce((sum, [type]) => sum + summary[type].shares, 0)
  return {
    labels: types.map(([, name]) => name),
    values: types.map(([type]) => summary[type].shares),
    tips: types.map(([type]) => {
      const figures = summary[type]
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
  const all: [name: string, figures: Responses, listed: boolean, clicks?: false][] = [
    [networkNames.LinkedIn, linkedIn, validSocialNetwork('LinkedIn')],
    [networkNames.Facebook, facebook, validSocialNetwork('Facebook')],
    [networkNames.Twitter, twitter, validSocialNetwork('Twitter')],
    [networkNames.IG, instagram, validSocialNetwork('IG'), false],
    [
      langDoc.social.extraNetworks,
      { likes: 0, comments: 0, ...extraNetworks },
      !!entTools?.hasExtraNetworks && !!socialNetworks?.extraNetworks,
    ],
  ]
  // A network that is no longer connected stays in the chart when it has shares.
  const rows = all
    .filter(([, figures, listed]) => listed || figures.shares > 0)
    .map(([name, figures, , hasClicks = true]) => {
      const byClicks = hasClicks ? ratio(figures.clicks, figures.shares) : 0
      const byInteractions = ratio(interactionsOf(figures), figures.shares)
      const tips = [
        line(texts.shares, figures.shares),
        line(texts.clicks, hasClicks ? figures.clicks : texts.NA),
        line(texts.likesAndComments, interactionsOf(figures)),
      ]
      return { name, byClicks, byInteractions, tips, value: oneDecimal(byClicks + byInteractions) }
    })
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
  const text = labelled(langDoc.emailSMS.clicked, `${formatNumber(clicks)}/${formatNumber(shares)}`)
  return {
    labels: [langDoc.topPosts.shares, langDoc.emailSMS.read],
    series: [{ name: '', values: [shares, clicks] }],
    readings: [read(langDoc.topPosts.shares, shares), text],
    tips: [[text], [text]],
  }
}
