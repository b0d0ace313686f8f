/** Runs when the page has been painted with all changes made until now: the next frame begins only then. */
export const whenPainted = (act: () => void) =>
  requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(act)))
