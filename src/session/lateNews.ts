/** How often the user has pressed or typed something, or gone back. */
let acts = 0
/** An answer to a question on the way doesn't count. */
export const isAnswer = ({ target }: Event) => target instanceof Element && !!target.closest('[role="alertdialog"]')
const count = (event: Event) => isAnswer(event) || acts++
for (const act of ['pointerdown', 'click', 'keydown', 'input', 'popstate']) window.addEventListener(act, count, true)

/** Tells later whether the user has done nothing since. */
export function noteActs(): () => boolean {
  const before = acts
  return () => acts === before
}

/**
 * For news of a success that has to wait for the server. Call this at the press; what it returns tells the news, unless
 * the user has gone on to something else since:
 *
 *     const news = lateNews()
 *     if (await save()) news(() => showAlert(langDoc.saved))
 */
export function lateNews() {
  const isWaiting = noteActs()
  return <T>(tell: () => T): T | undefined => (isWaiting() ? tell() : undefined)
}

export type LateNews = ReturnType<typeof lateNews>
