import { everyTab, unsavedPlace } from './unsaved'

/**
 * For a request that makes something new. When its answer gets lost, the server may have done its work all the same: what
 * was sent is kept, also over a reload, until it is known what came of it. So nothing is made twice:
 *
 *     const { findEarlier, sendOnce } = useUnanswered('new list', findList)
 *     const earlier = await findEarlier()
 *     if (earlier === undefined) return
 *     const answer = await sendOnce(form, findLost => saveList(form, earlier?.found, findLost))
 *
 * The name says what is made, as `e-mail 17`: the tries under one name are tries to make the same thing. If an earlier one
 * turns out to be enough, and nothing more is sent, call `forget`.
 *
 * `find` looks for the result by what the user would recognise, as the words, the recipients and the time. Null: the
 * server has none; nothing: it can't be asked.
 */
export function useUnanswered<Sent, Found>(name: string, find: (sent: Sent) => Promise<Found | null | undefined>) {
  /** All tries since the last answer: each of them may have reached the server. */
  const place = unsavedPlace<Sent[]>(`without an answer ${name}`, [], everyTab)
  const tries = () => place.read() ?? []
  const forget = () => place.write(undefined)

  /**
   * To be asked before the next try: what came of the ones before, if their answers got lost. Answers like `find`. The
   * server may still be busy with them, so after "null" they are asked for again next time.
   */
  async function findEarlier(): Promise<{ sent: Sent; found: Found } | null | undefined> {
    for (const sent of tries().reverse()) {
      const found = await find(sent)
      if (found === undefined) return undefined
      if (found) return { sent, found }
    }
    return null
  }

  /** `request` gets what it needs for its option `findLost`. After a refusal, an earlier try may still have been done. */
  async function sendOnce<Answer>(
    sent: Sent,
    request: (findLost: () => Promise<Found | undefined>) => Promise<Answer | undefined>,
    isDone: (answer: Answer) => unknown = () => true,
  ): Promise<Answer | undefined> {
    const before = tries()
    // Kept before the answer: the user may reload the page without waiting for it.
    place.write([...before, sent])
    const answer = await request(async () => (await find(sent)) ?? undefined)
    if (answer !== undefined) place.write(isDone(answer) || !before.length ? undefined : before)
    return answer
  }

  return { findEarlier, sendOnce, forget, tries }
}
