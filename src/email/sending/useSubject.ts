import { onScopeDispose, ref, watch } from 'vue'
import { showAlert } from '@/session/alerts'
import { goInstead } from '@/session/navigation'
import { root } from '@/session/root'
import { DASHBOARD, popReferrerStack, type Referrers } from '../referrer'
import { forgetUnsaved, keepUnsaved, type Choice } from '../unsaved'

interface Subject<T> {
  /** Empty when somebody came by the screen's address alone. */
  id: string
  find(): Promise<T | null | undefined>
  isValid(found: T): boolean
  /** What to say of one that can't be sent any more. */
  refusal(): string
  take(found: T): Promise<void>
  /** Something is chosen that the server doesn't have. */
  isChanged(): boolean
  /** Under this name that outlives a reload. */
  keptAs: string
  /** What is chosen, once everything is there. */
  choice(): Choice | undefined
}

/** Brings what a screen is about to send, and leads back to where the person came from. */
export function useSubject<T>(
  { id, find, isValid, refusal, take, isChanged, keptAs, choice }: Subject<T>,
  referrer?: Referrers | null,
) {
  const phase = ref<'loading' | 'failed' | 'ready'>('loading')
  let isLeft = false
  onScopeDispose(() => {
    isLeft = true
    // Whoever has to sign in again comes back to it.
    if (root.userSignedIn) forgetUnsaved(keptAs)
  }, true)

  async function load() {
    if (!id) return goInstead(DASHBOARD, {}, true)
    phase.value = 'loading'
    const found = await find()
    if (isLeft) return
    if (found === undefined) return void (phase.value = 'failed')
    if (!found || !isValid(found)) {
      void showAlert(refusal())
      return goInstead(DASHBOARD, {}, true)
    }
    const taken = take(found)
    phase.value = 'ready'
    return taken
  }

  const leave = async () => {
    if (!isLeft) await popReferrerStack(referrer, DASHBOARD)
  }

  let isSaved = false
  function finish() {
    isSaved = true
    forgetUnsaved(keptAs)
    return leave()
  }
  const isUnsaved = () => phase.value === 'ready' && !isSaved && isChanged()
  watch(choice, chosen => chosen && keepUnsaved(keptAs, { choice: isUnsaved() ? chosen : undefined }))

  return { phase, load, leave, finish, isUnsaved }
}
