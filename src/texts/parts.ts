/** The first page needs only the first part of a language's texts. Other screens need both. */
export const parts = {
  en: { first: () => import('./en/first'), later: () => import('./en/later') },
  fr: { first: () => import('./fr/first'), later: () => import('./fr/later') },
}
