import { local } from '@/platform/storage'
import { unsavedPlace } from './unsaved'

/**
 * For a request that makes something new. When its answer gets lost, the server may have done its work all the same: what
 * was sent is kept, also over a reload, until it is known what came of it. So nothing is made twice.
 *
 * `find` looks for the result by what the user would recognise, as the words, the recipients and the time. Null: the
 * server has none; nothing: it can't be asked.
 */
export function useUnanswered<Sent, Found>(name: string, find: (sent: Sent) => Promise<Found | null | undefined>) {
  const place = unsavedPlace<Sent>(`without an answer ${name}`, local)

  /** To be asked before the next try: what came of the last one, if its answer got lost. Answers like `find`. */
  async function findEarlier(): Promise<{ sent: Sent; found: Found } | null | undefined> {
    const sent = place.read()
    if (!sent) return null
    const found = await find(sent)
    if (found !== undefined) place.write(undefined)
    return found && { sent, found }
  }

  /** `request` gets what it needs for its option `findLost`. */
  async function sendOnce<Answer>(
    sent: Sent,
    request: (findLost: () => Promise<Found | undefined>) => Promise<Answer | undefined>,
  ): Promise<Answer | undefined> {
    // Kept before the answer: the user may reload the page without waiting for it.
    place.write(sent)
    const answer = await request(async () => (await find(sent)) ?? undefined)
    if (answer !== undefined) place.write(undefined)
    return answer
  }

  return { findEarlier, sendOnce }
}
