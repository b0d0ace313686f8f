import { onlyWhere, splitTarget, type Network } from '@/articles/targetKeys'
import type { Share, Targets } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import type { SocialNetworks } from '@/session/types/NetworkAccount'
import { initSocialNetworks } from '@/shares/ShareArticleService'
import { isGif, type Medium, type Post } from '../Medium'
import { isVideoValidForNetwork } from './video'

const isOn = (network: Network, target: string) => splitTarget(target).network === network

export const goesTo = ({ socialNetworks = {} }: Share, network: Network) =>
  Object.keys(socialNetworks).some(target => socialNetworks[target] && isOn(network, target))

/** Instagram takes pictures and videos, but no links, documents and animations. */
export const suitsInstagram = ({ Image, Link }: Share, media: Medium[] = []) =>
  !Link && !isGif(Image) && media.every(({ kind }) => kind === 'picture' || kind === 'video')

export const withoutInstagram = ({ socialNetworks }: Share) => onlyWhere(socialNetworks, target => !isOn('IG', target))

/** Where a share goes when the user hasn't looked at its networks: not to Instagram, if that doesn't take it. */
export function usualTargets(share: Share, networks?: SocialNetworks): Targets {
  const socialNetworks = initSocialNetworks(share, networks)
  return suitsInstagram(share) ? socialNetworks : withoutInstagram({ ...share, socialNetworks })
}

// The shortest and the longest videos that networks take, in seconds.
const SHORTEST = 3
const longest = { IG: 599, Twitter: 140, Facebook: 599, LinkedIn: 599 }
const networks = ['IG', 'Twitter', 'Facebook', 'LinkedIn'] as const

/** The server judges an unknown length. */
export const hasWrongLength = (network: Network, duration = SHORTEST) =>
  Math.round(duration) < SHORTEST || Math.round(duration) > longest[network]

/** Why a video of this length can't go to the chosen networks; empty when it can. */
export function durationProblem(share: Share, duration: number | undefined): string {
  const refusing = networks.filter(network => goesTo(share, network) && hasWrongLength(network, duration))
  const { msg1 } = langDoc.compose.videoUploadError.durationError
  return refusing.length ? `Error: ${msg1.replace('NETWORK', refusing.join(', '))}` : ''
}

function refusedVideo(share: Share): string {
  const { video, videoDuration = 0, videoHeight, videoWidth } = share
  if (!video || !videoHeight || !videoWidth) return ''
  const chosen = (['LinkedIn', 'Twitter', 'Facebook', 'IG'] as const).filter(network => goesTo(share, network))
  if (chosen.every(network => network === 'IG')) return ''
  const shape = { videoHeight, videoWidth, duration: videoDuration }
  return chosen.map(network => isVideoValidForNetwork(network, undefined, shape).msg).find(Boolean) ?? ''
}

interface ContentProblem {
  code: 'video' | 'notForInstagram' | 'nothingForInstagram'
  text: string
}

/** Why a chosen network wouldn't take the post, if there is a reason. */
export function contentProblem({ media, share }: Pick<Post, 'media' | 'share'>): ContentProblem | undefined {
  const { compose, shareTools } = langDoc
  // The user may have chosen the networks after the video.
  const wrongLength = share.video && durationProblem(share, share.videoDuration)
  const refused = wrongLength || refusedVideo(share)
  if (refused) return { code: 'video', text: `${shareTools.meetsCriteria}\n${refused}` }
  if (!goesTo(share, 'IG')) return undefined
  if (!suitsInstagram(share, media)) return { code: 'notForInstagram', text: shareTools.igWarning }
  const hasPicture = share.Image || share.Images?.length || share.addedComposeMedia || share.video || media.length
  return hasPicture ? undefined : { code: 'nothingForInstagram', text: compose.noImgorVidMsg }
}
