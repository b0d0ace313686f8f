import { useUnanswered } from '@/session/unanswered'
import type { Saved } from '../ECommunicationData'

/**
 * Adds a contact or a list once, however often the user has to try: the server may have added it although its answer got
 * lost. Then the next try changes that record. `find` looks for a record that is as the form says.
 */
export function useAddOnce<Form, Known, Answer extends Saved>(
  name: string,
  find: (form: Form) => Promise<Known | null | undefined>,
  save: (form: Form, known: Known | undefined, isDone: () => Promise<boolean>) => Promise<Answer | undefined>,
) {
  const { findEarlier, sendOnce, forget } = useUnanswered(name, find)

  async function addOnce(form: Form): Promise<Answer | undefined> {
    const earlier = await findEarlier()
    if (earlier === undefined) return undefined
    return sendOnce(
      form,
      findLost => save(form, earlier?.found, async () => !!(await findLost())),
      ({ success }) => success,
    )
  }

  return { addOnce, forget }
}
