/*
 * Runs the video check on one shape and length per row and compares the text it returns, once the
 * language texts that hold its messages are loaded.
 */
import { beforeAll, expect, test } from 'vitest'
import { allTexts, setInitLang } from '@/session/LangService'
import { isVideoValidForNetwork } from './video'

beforeAll(async () => {
  await setInitLang()
  await allTexts()
})

// 2.4 seconds rounds to 2 and is too short, while 140.4 rounds to 140 and passes.
test.each([
  ['LinkedIn|||id', undefined, [1920, 1080, 900], ''],
  ['IG', undefined, [1080, 1920, 9], 'Error: Video aspect ratio not within limits for IG. <1080 x 1920>'],
  ['Twitter', 140, [1920, 1080, 2.4], 'Error: Video duration not within limits for Twitter.'],
  ['Twitter', 140, [1920, 1080, 140.4], ''],
  ['Bulletin', undefined, [1920, 1080, 9], 'Invalid network provided.'],
] as const)('%s takes a video or says why not', (network, longest, [videoWidth, videoHeight, duration], msg) => {
  expect(isVideoValidForNetwork(network, longest, { videoWidth, videoHeight, duration }).msg).toBe(msg)
})
