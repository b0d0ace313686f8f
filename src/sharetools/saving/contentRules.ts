/*
 * Tells in words why a chosen network wouldn't accept the media of a share. The size and length of
 * a video are judged first, then what Instagram demands, and the first problem found is the one
 * returned.
 */
import type { Share, Targets } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { isVideoValidForNetwork } from '@/ui/format/video'

const isGif = (name = '') => /gif$/i.test(name)
const isPdf = ({ name, type }: File) => type === 'application/pdf' || /\.pdf$/i.test(name)

/**
 * A target may carry more than the network's name: `IG|||9` counts for `IG`, but only while its
 * value is truthy.
 */
const goesTo = ({ socialNetworks = {} }: Share, network: string) =>
  Object.keys(socialNetworks).some(target => socialNetworks[target] && target.includes(network))

/** Instagram takes pictures and videos, not links, documents and animations. */
export const suitsInstagram = ({ Image, Link }: Share, files: File[] = []) =>
  !Link && !isGif(Image) && !isGif(files[0]?.name) && !files.some(isPdf)

/**
 * Turns Instagram targets off in a new object and keeps their keys.
 */
export const withoutInstagram = ({ socialNetworks = {} }: Share): Targets =>
  Object.fromEntries(Object.entries(socialNetworks).map(([target, chosen]) => [target, chosen && !/^IG/.test(target)]))

/**
 * Both limits are allowed: 3 and 599 pass, 2 and 600 don't.
 */
const SHORTEST = 3
const LONGEST = 599

/** The length of its video doesn't suit Instagram. */
export const hasOddLength = ({ video, videoDuration }: Share) =>
  !!video && videoDuration !== undefined && (videoDuration < SHORTEST || videoDuration > LONGEST)

function refusedVideo(share: Share): string {
  const { video, videoDuration = 0, videoHeight, videoWidth } = share
  // A video of unknown size isn't judged.
  if (!video || !videoHeight || !videoWidth) return ''
  const networks = ['LinkedIn', 'Twitter', 'Facebook', 'IG'].filter(network => goesTo(share, network))
  // Also true for an empty list, so a video for no network, or for Instagram alone, passes here.
  if (networks.every(network => network === 'IG')) return ''
  const shape = { videoHeight, videoWidth, duration: videoDuration }
  return networks.map(network => isVideoValidForNetwork(network, undefined, shape).msg).find(Boolean) ?? ''
}

/** Why a chosen network wouldn't take what the share shows; empty when all would. */
export function contentProblem(share: Share, files: File[]): string {
  const { compose, shareTools } = langDoc
  const refused = refusedVideo(share)
  if (refused) return `${shareTools.meetsCriteria}\n${refused}`
  if (!goesTo(share, 'IG')) return ''
  if (!suitsInstagram(share, files)) return shareTools.igWarning
  const shows = share.Image || share.Images?.length || share.addedComposeMedia || share.video || files.length
  return shows ? '' : compose.noImgorVidMsg
}
