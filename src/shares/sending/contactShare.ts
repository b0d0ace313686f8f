import type { CardItem } from '@/articles/types/CardItem'
import type { Share, ShareAnswer } from '@/articles/types/Share'
import { fetchPatiently } from '@/platform/connection/connection'
import { upload, type RequestOptions } from '@/session/http'
import { whileLoading } from '@/session/loader'
import { held, loadAfterLoss, removeShare } from '../lists'
import { removeContactShare } from '../removal'
import { isMadeFrom, type Sent } from '../sameShare'
import { fromServer } from '../fromServer'
import { tellErrors, tellRefusal } from './notices'
import { filesToSend, prepare, toForm, without, type Place } from './request'

/** Shares that don't go to a network, but to a contact or from the user's own device. */
export type ContactShareKind =
  'contactShare' | 'shareByEmail' | 'generateDirectLink' | 'shareByDeviceSMS' | 'shareByInAppSMS'

interface ContactSending extends Place {
  files?: File[]
  /** Follows and stops the upload; no ring covers the page then. */
  watched?: RequestOptions['watched']
  contactguid?: string
  contactType?: string
}

const ofEarlierShare = `sURL fts shared posted slot date time socialNetworks socialNetworksShared mediaIds shareByEmail
  generateDirectLink shareByDeviceSMS shareByInAppSMS LICommentLength TWCommentLength FBCommentLength IGCommentLength
  WebCommentLength`.split(/\s+/) as (keyof Share)[]

/** The position of the card that was shared before. */
let previousPosition: number | undefined

/** The ids of the links that were made on this page. */
const received = new Set<string | undefined>()

/** Looks for a link whose answer got lost. */
async function readLink(sent: Sent, kind: ContactShareKind): Promise<Share | undefined> {
  await loadAfterLoss()
  return held.history.find(link => link[kind] && !received.has(link.sURL) && isMadeFrom(sent)(link))
}

async function removeUnused(link: Share | undefined) {
  if (!link) return
  await removeContactShare(link.sURL!)
  removeShare(link.sURL)
}

/**
 * Makes a new link to an article, for a contact or the user's device. Returns the saved share, whose `sURL` is the id of
 * the short link; nothing when it failed, which the user has been told.
 */
export function addContactShare(
  share: CardItem,
  kind: ContactShareKind,
  { contactguid, contactType, watched, ...sending }: ContactSending = {},
): Promise<Share | undefined> {
  const files = filesToSend(sending.files)
  const sent: Share = {
    ...without(prepare(share, share.comment, files, { ...sending, previousPosition }), ofEarlierShare),
    [kind]: true,
    deviceShare: kind !== 'contactShare' || undefined,
    contactguid,
    contactType,
    postTime: new Date().toISOString(),
  }
  previousPosition = sending.position
  async function send() {
    const find = () => readLink({ share: sent, at: Date.now() }, kind)
    async function findLost() {
      try {
        return await find()
      } catch {
        // Without a connection, nobody gets that link: it is deleted later.
        void fetchPatiently(async () => removeUnused(await find())).catch(() => {})
        return undefined
      }
    }
    const options = { watched, wantsRecord: true, findLost }
    const answer = await upload<ShareAnswer>('/addShare', toForm(sent, files), options)
    if (answer?.errorArr) tellErrors(answer.errorArr)
    if (answer?.error) void tellRefusal(answer)
    if (!answer?.sURL || answer.error) return undefined
    received.add(answer.sURL)
    const prefix = kind === 'contactShare' ? 'c' : 'd'
    return fromServer({ ...answer, sURL: prefix + answer.sURL })
  }
  return watched ? send() : whileLoading(send)
}
