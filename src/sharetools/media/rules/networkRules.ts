import type { Share, Targets } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { isGif, type Medium, type Post } from '../Medium'
import { isVideoValidForNetwork } from './video'

/** A share goes to some profile or page of a network. */
export const goesTo = ({ socialNetworks = {} }: Share, network: string) =>
  Object.keys(socialNetworks).some(target => socialNetworks[target] && target.includes(network))

/** Instagram takes pictures and videos, not links, documents and animations. */
export const suitsInstagram = ({ Image, Link }: Share, media: Medium[] = []) =>
  !Link && !isGif(Image) && media.every(({ kind }) => kind === 'picture' || kind === 'video')

export const withoutInstagram = ({ socialNetworks = {} }: Share): Targets =>
  Object.fromEntries(Object.entries(socialNetworks).map(([target, chosen]) => [target, chosen && !/^IG/.test(target)]))

const SHORTEST = 3
const LONGEST = 599

/** The length of its video doesn't suit Instagram. */
export const hasOddLength = ({ video, videoDuration }: Share) =>
  !!video && videoDuration !== undefined && (videoDuration < SHORTEST || videoDuration > LONGEST)

/** The longest video that each network takes, in seconds. */
const longest = { IG: LONGEST, Twitter: 140, Facebook: LONGEST, LinkedIn: LONGEST }

/** Why a video of so many seconds can't go where the share goes; empty when it can. */
export function durationProblem(share: Share, duration: number): string {
  const seconds = Math.round(duration)
  const refusing = Object.entries(longest).filter(
    ([network, most]) => goesTo(share, network) && (seconds < SHORTEST || seconds > most),
  )
  const { msg1 } = langDoc.compose.videoUploadError.durationError
  const names = refusing.map(([network]) => network).join(', ')
  return names && `Error: ${msg1.replace('NETWORK', names)}`
}

function refusedVideo(share: Share): string {
  const { video, videoDuration = 0, videoHeight, videoWidth } = share
  if (!video || !videoHeight || !videoWidth) return ''
  const networks = ['LinkedIn', 'Twitter', 'Facebook', 'IG'].filter(network => goesTo(share, network))
  if (networks.every(network => network === 'IG')) return ''
  const shape = { videoHeight, videoWidth, duration: videoDuration }
  return networks.map(network => isVideoValidForNetwork(network, undefined, shape).msg).find(Boolean) ?? ''
}

/** Why a chosen network wouldn't take what the share shows; empty when all would. */
export function contentProblem({ media, share }: Post): string {
  const { compose, shareTools } = langDoc
  // Networks may have been chosen after the video.
  const tooLong = media.some(({ kind }) => kind === 'video') && durationProblem(share, share.videoDuration ?? 0)
  const refused = tooLong || refusedVideo(share)
  if (refused) return `${shareTools.meetsCriteria}\n${refused}`
  if (!goesTo(share, 'IG')) return ''
  if (!suitsInstagram(share, media)) return shareTools.igWarning
  const shows = share.Image || share.Images?.length || share.addedComposeMedia || share.video || media.length
  return shows ? '' : compose.noImgorVidMsg
}
