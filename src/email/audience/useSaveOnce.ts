import { shallowRef } from 'vue'
import type { Saved } from '../ECommunicationData'

/** Looks for a record that is as the form says. Null: there is none; undefined: the server can't be asked. */
type Find<Form, Known> = (form: Form, known?: Known) => Promise<Known | null | undefined>

/**
 * Saves a contact or a list once, however often the user has to try: the server may have added it although its answer got
 * lost. Then the next try changes that record, instead of adding another one.
 */
export function useSaveOnce<Form, Known, Answer extends Saved>(
  find: Find<Form, Known>,
  save: (form: Form, known: Known | undefined, isDone: () => Promise<boolean>) => Promise<Answer | undefined>,
) {
  /** What was sent without getting an answer. */
  const lost = shallowRef<Form>()

  async function saveOnce(form: Form, known?: Known): Promise<Answer | undefined> {
    const added = lost.value && !known ? await find(lost.value) : null
    if (added === undefined) return undefined
    const target = known ?? added ?? undefined
    const answer = await save(form, target, async () => {
      lost.value = form
      return !!(await find(form, target))
    })
    if (answer) lost.value = undefined
    return answer
  }

  return { lost, saveOnce }
}
