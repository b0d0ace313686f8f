/** Each language's texts in two parts: the first page waits for one, every other screen for both. */
export const parts = {
  en: { first: () => import('./en/first'), later: () => import('./en/later') },
  fr: { first: () => import('./fr/first'), later: () => import('./fr/later') },
}
