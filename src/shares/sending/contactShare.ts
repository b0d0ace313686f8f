import type { CardItem } from '@/articles/types/CardItem'
import type { CommentCounts, Share, ShareAnswer } from '@/articles/types/Share'
import { fetchPatiently } from '@/platform/connection/connection'
import { upload, type RequestOptions } from '@/session/http'
import { whileLoading } from '@/session/loader'
import { getShares, held, noteChange } from '../lists'
import { removeFromLists } from '../records'
import { removeContactShare } from '../removal'
import { tellErrors, tellRefusal } from './notices'
import { filesToSend, prepare, toForm, without, type Place } from './request'

/** Shares that don't go to a network, but to a contact or from the user's own device. */
export type ContactShareKind =
  'contactShare' | 'shareByEmail' | 'generateDirectLink' | 'shareByDeviceSMS' | 'shareByInAppSMS'

export interface ContactSending extends Place {
  files?: File[]
  /** Follows and stops the upload; no ring covers the page then. */
  watched?: RequestOptions['watched']
  contactguid?: string
  contactType?: string
}

// Fields of an earlier share of the article:
const ofSchedule: (keyof Share)[] = ['sURL', 'fts', 'shared', 'posted', 'slot', 'date', 'time']
const ofNetworks: (keyof Share)[] = ['socialNetworks', 'socialNetworksShared', 'mediaIds']
const ofDevice: ContactShareKind[] = ['shareByEmail', 'generateDirectLink', 'shareByDeviceSMS', 'shareByInAppSMS']
const ofComment: (keyof CommentCounts)[] = [
  'LICommentLength',
  'TWCommentLength',
  'FBCommentLength',
  'IGCommentLength',
  'WebCommentLength',
]

async function readLink(saveId: string): Promise<Share | undefined> {
  noteChange()
  if (!(await getShares(true))) throw new Error('The lists can’t be read yet.')
  return held.history.find(share => share.saveId === saveId)
}

async function removeUnused(saveId: string) {
  const link = await readLink(saveId)
  if (!link) return
  await removeContactShare(link.sURL!)
  removeFromLists(link)
}

/** Looks for a link whose answer got lost. Without a connection, nobody gets that link: it is deleted later. */
async function findLost(saveId: string): Promise<Share | undefined> {
  try {
    return await readLink(saveId)
  } catch {
    void fetchPatiently(() => removeUnused(saveId)).catch(() => {})
    return undefined
  }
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
  const saveId = crypto.randomUUID()
  const sent: Share = {
    ...without(prepare(share, share.comment, files, sending), [
      ...ofSchedule,
      ...ofNetworks,
      ...ofDevice,
      ...ofComment,
    ]),
    [kind]: true,
    saveId,
    deviceShare: kind !== 'contactShare' || undefined,
    contactguid,
    contactType,
    postTime: new Date().toISOString(),
  }
  async function send() {
    const answer = await upload<ShareAnswer>('/addShare', toForm(sent, files), {
      watched,
      wantsRecord: true,
      findLost: () => findLost(saveId),
    })
    if (answer?.errorArr) tellErrors(answer.errorArr)
    if (answer?.error) void tellRefusal(answer)
    if (!answer?.sURL || answer.error) return undefined
    const prefix = answer.deviceShare ? 'd' : answer.contactShare ? 'c' : ''
    return { ...answer, sURL: prefix + answer.sURL }
  }
  return watched ? send() : whileLoading(send)
}
