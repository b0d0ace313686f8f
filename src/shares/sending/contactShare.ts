import type { CardItem } from '@/articles/types/CardItem'
import type { Share, ShareAnswer } from '@/articles/types/Share'
import { upload, type RequestOptions } from '@/session/http'
import { whileLoading } from '@/session/loader'
import { tellErrors, tellRefusal } from './notices'
import { filesToSend, prepare, toForm, without, type Place } from './request'

/** How a share goes out that isn't for a network: to a contact, or from the person's own device. */
export type ContactShareKind =
  'contactShare' | 'shareByEmail' | 'generateDirectLink' | 'shareByDeviceSMS' | 'shareByInAppSMS'

export interface ContactSending extends Place {
  files?: File[]
  /** Watches the files on their way, in place of the ring that covers the page. */
  watched?: RequestOptions['watched']
  contactguid?: string
  contactType?: string
}

/** What belongs to an earlier share of the article, or to the networks. */
const former = `sURL fts shared posted slot date time socialNetworks socialNetworksShared mediaIds shareByEmail
  generateDirectLink shareByDeviceSMS shareByInAppSMS LICommentLength TWCommentLength FBCommentLength IGCommentLength
  WebCommentLength`.split(/\s+/)

/**
 * Makes a share for a contact or the device: a link of its own to the article. Answers it as the server keeps it, with
 * the id by which its short link is known; nothing when it wasn't made, which the person knows then.
 */
export function addContactShare(
  share: CardItem,
  kind: ContactShareKind,
  { contactguid, contactType, watched, ...sending }: ContactSending = {},
): Promise<Share | undefined> {
  const files = filesToSend(sending.files)
  const sent: Share = {
    ...without(prepare(share, share, files, sending), former),
    [kind]: true,
    deviceShare: kind !== 'contactShare' || undefined,
    contactguid,
    contactType,
    postTime: new Date().toISOString(),
  }
  async function send() {
    const answer = await upload<ShareAnswer>('/addShare', toForm(sent, files), { watched })
    if (answer?.errorArr) tellErrors(answer.errorArr)
    if (answer?.error) void tellRefusal(answer)
    if (!answer?.sURL || answer.error) return undefined
    const prefix = answer.deviceShare ? 'd' : answer.contactShare ? 'c' : ''
    return { ...answer, sURL: prefix + answer.sURL }
  }
  return watched ? send() : whileLoading(send)
}
