import type { Article } from '@/articles/types/Article'
import type { AICommentPreference } from '@/session/types/AICommentPreference'

/**
 * Each comment starts with an opening in its tone; longer ones add the sentences of `more`. "{}" stands for the
 * article's first term.
 */
const writing = {
  en: {
    openings: {
      prof: [
        '{}: a clear and practical read for anybody who is planning ahead.',
        'Three useful points on {}, and none of them takes longer than an afternoon.',
        'What I like about this piece on {}: it begins with people and not with products.',
      ],
      serious: [
        '{}: decisions like these last for decades. They deserve ten minutes today.',
        'We postpone conversations about {} until they are urgent. This is a good reason to begin earlier.',
        'On {}, most mistakes come from silence and not from numbers.',
      ],
      funny: [
        'I read about {} so that you don’t have to. But you really should.',
        '{}: more exciting than it sounds, and shorter than your last meeting.',
        'Somebody finally explained {} without a single pyramid chart.',
      ],
      enthus: [
        'I love how simply this explains {}!',
        '{} at its best: short, kind and full of things to try today!',
        'Sharing this with everybody who has ever asked me about {}!',
      ],
    },
    more: ['The checklist in the middle is worth keeping.', 'What would you add from your own experience?'],
  },
  fr: {
    openings: {
      prof: [
        '{} : une lecture claire et concrète pour préparer la suite.',
        '{} : trois points utiles, à appliquer dès cette semaine.',
        '{} : un article qui part des personnes et non des produits.',
      ],
      serious: [
        '{} : ces décisions nous engagent longtemps. Elles méritent dix minutes aujourd’hui.',
        '{} : mieux vaut en parler avant que cela ne devienne urgent.',
        '{} : les erreurs viennent du silence plus que des chiffres.',
      ],
      funny: [
        '{} : je l’ai lu pour vous. Mais vous devriez vraiment le lire aussi.',
        '{} : plus passionnant qu’il n’y paraît, et plus court que votre dernière réunion.',
        '{} : enfin expliqué sans diagramme à douze flèches.',
      ],
      enthus: [
        '{} : j’adore la simplicité de cette explication !',
        '{} : court, bienveillant et plein d’idées à essayer !',
        '{} : à partager avec tous ceux qui m’ont déjà posé la question !',
      ],
    },
    more: ['La liste au milieu de l’article vaut la peine d’être gardée.', 'Qu’ajouteriez-vous ?'],
  },
}

/**
 * How many sentences to keep, the opening included. The longest needs two entries in `more`.
 */
const sentences = { short: 1, med: 2, long: 3 }

/** Starts with another opening each time. */
export function writeComments({ Content = '' }: Article, lang: string, preference: AICommentPreference | null) {
  // Any language other than French gets English.
  const { openings, more } = writing[lang === 'fr' ? 'fr' : 'en']
  // Without a preference, or where one of its fields is undefined, the comments are professional
  // and short.
  const { personality = 'prof', length = 'short' } = preference ?? {}
  // The terms are separated by commas: "pensions, savings" gives "pensions".
  const term = Content.split(',')[0]!.trim()
  // 0, 1 or 2, as each tone has three openings. With more of them, the later ones would never come
  // first.
  const first = Math.floor(Math.random() * 3)
  // Goes through the openings from a shifted start, so that none is repeated: if `first` is 2, the
  // order is 2, 0, 1.
  return openings[personality].map((_, n, tone) => {
    const opening = tone[(n + first) % tone.length]!.replace('{}', term)
    // A term in lower case may now begin the sentence, so "pensions: a clear…" becomes "Pensions:
    // a clear…". The slice then cuts to length: "med" keeps the opening and the first sentence of
    // `more`.
    return [opening[0]!.toUpperCase() + opening.slice(1), ...more].slice(0, sentences[length]).join(' ')
  })
}
