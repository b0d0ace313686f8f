import type { TermLists } from '@/interests/Terms'
import { perAccount } from '../../world'

/** The user's lists of terms, by the type and language of their stream. */
export const termLists = perAccount(({ settings }): TermLists =>
  settings.intro
    ? {}
    : {
        PROF: [
          ['pensions', 2, 1],
          ['retirement', 2, 0.8],
          ['client trust', 1, 0.6],
          ['estate planning', 1],
        ],
        PERS: [['cycling', 2, 1]],
        PROF_fr: [
          ['retraite', 2, 1],
          ['épargne', 1, 0.5],
        ],
      },
)

/** The lists that the user has changed, by their keys. */
export const changedLists = perAccount(() => new Set<string>())
