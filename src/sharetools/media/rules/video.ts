/*
 * Decides by length and shape whether a network takes a video. The length is judged before the
 * shape, and the first failure gives the text.
 */
import { langDoc } from '@/session/LangService'

const SHORTEST = 3

/** Width divided by height. */
const ratios: Record<string, [narrowest: number, widest: number]> = {
  Facebook: [9 / 16, 16 / 9],
  LinkedIn: [1 / 2.4, 2.4],
  Twitter: [1 / 3, 3],
  IG: [4 / 5, 16 / 9],
}

type Video = Pick<HTMLVideoElement, 'videoWidth' | 'videoHeight' | 'duration'>

/** Returns why a network wouldn't take a video. Both texts are empty when it would. */
export function isVideoValidForNetwork(network: string, maxVideoDuration: number | undefined, video: Video) {
  // A target such as `LinkedIn|||id` is judged by the part before the bars.
  const key = network.split('|||')[0]!
  const refuse = (msg: string) => ({ network: key, msg })
  const range = ratios[key]
  if (!range) return refuse('Invalid network provided.')

  const { durationError, aspectRatioError } = langDoc.compose.videoUploadError
  const { videoWidth, videoHeight } = video
  const seconds = Math.round(video.duration)
  // Without a limit the length isn't judged at all, not even against SHORTEST.
  if (maxVideoDuration && (seconds < SHORTEST || seconds > maxVideoDuration))
    return refuse(`Error: ${durationError.msg1.replace('NETWORK', key)}`)
  const ratio = videoWidth / videoHeight
  // Both ends of a range are allowed. 1080 x 1920 gives 0.5625, below the 0.8 of IG.
  if (ratio < range[0] || ratio > range[1])
    return refuse(`Error: ${aspectRatioError.msg1.replace('NETWORK', key)} <${videoWidth} x ${videoHeight}>`)
  return { network: '', msg: '' }
}
