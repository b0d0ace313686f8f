import { asWaiting, takeTurn } from './acts'
import { confirmAlert, noOrYes, showAlert } from './alerts'
import { asChange } from './changes'
import { langDoc } from './LangService'
import { whileLoading } from './loader'

/** A record as this page knows it. */
export interface Known<T> {
  /** Its name for `takeTurn`. */
  name: string
  /** Asks the server for the record: null when it has none, nothing when it can't be asked. */
  read(): Promise<T | null | undefined>
  /** Whether the page has loaded or saved the record like this. */
  isSame(now: T): boolean
  /** Whether it has been sent, so that nothing can change it any more. */
  isOut?(now: T): boolean
}

export type Now<T> = { is: 'same' | 'changed' | 'out'; record: T } | { is: 'gone'; record: null }

/** What a record is now: the time, another page or another person may have changed it. Nothing: it can't be asked. */
export async function findNow<T>({ name, read, isSame, isOut }: Known<T>): Promise<Now<T> | undefined> {
  await takeTurn(name)
  const record = await read()
  if (record === undefined) return undefined
  if (record === null) return { is: 'gone', record }
  if (isOut?.(record)) return { is: 'out', record }
  return { is: isSame(record) ? 'same' : 'changed', record }
}

/** The latest change of each record that is being saved. */
const latest = new Map<string, Promise<boolean>>()

/**
 * For changes that the page shows at once. Those of one record wait for each other, so that each finds what the one before
 * has left. After one that failed, the next isn't made: the record isn't what the user saw. Answers whether it was.
 */
export function inTurnFor(record: string, change: () => Promise<boolean>): Promise<boolean> {
  const before = latest.get(record)
  const turn = before ? before.then(isSaved => isSaved && change()) : change()
  latest.set(record, turn)
  return asWaiting(asChange(() => turn)).finally(() => latest.get(record) === turn && latest.delete(record))
}

type Sentence<T> = string | ((now: T) => string)

interface Telling<T> {
  /** What the user is told in each case, in one sentence. */
  texts: { changed: Sentence<T>; gone?: Sentence<null>; out?: Sentence<T> }
  /** For an edited record: what asks the user whether their version replaces the other one. If not, their page stays. */
  question?: { title: string; body: string }
  /** Shows on the page what the server has. */
  show?(now: T | null): unknown
}

function sentenceFor<T>({ is, record }: Now<T>, texts: Telling<T>['texts']): string {
  const sentence = ((is !== 'same' && texts[is]) || texts.changed) as Sentence<T | null>
  return typeof sentence === 'string' ? sentence : sentence(record)
}

/**
 * To be asked before something is changed, deleted, withdrawn or passed. Answers the record as it is now if that may go
 * on. If not, the user has been told what has become of the record, and the page shows it.
 */
export async function mayGoOn<T>(known: Known<T>, { texts, question, show }: Telling<T>): Promise<T | undefined> {
  const now = await whileLoading(() => findNow(known))
  if (!now) return undefined
  if (now.is === 'same') return now.record
  if (now.is === 'changed' && question) {
    const answers = noOrYes(langDoc.controller.btnCancel, langDoc.shareTools.replace)
    return (await confirmAlert(question.title, question.body, answers)) ? now.record : undefined
  }
  void showAlert(sentenceFor(now, texts))
  await show?.(now.record)
  return undefined
}
