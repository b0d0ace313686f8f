/*
 * Holds the sample help articles as plain data, by interface language, then subject, then guide.
 * Nothing is computed here beyond turning three strings into a guide. The languages are written
 * separately and are not translations of each other entry by entry, so whoever reads them has to
 * take one language as a whole and can't expect the same subjects or the same number of guides in
 * another.
 */
import type { InterfaceLanguage } from '@/session/types/DisObj'

/**
 * One help article. It has no id of its own and no link back to its subject; it belongs to the one
 * whose list it is in.
 */
interface Guide {
  title: string
  summary: string
  text: string
}

/**
 * A group of guides under one heading. The `sid` is unique within a language, and a subject that
 * exists in both languages has the same one in each: "h-start" is “First steps” and “Premiers
 * pas”. Keep it when a title is reworded or translated.
 */
interface Subject {
  sid: string
  title: string
  /** Whether its articles are in the list of all help articles. */
  checked: boolean
  /**
   * In the order in which they are written here. The number differs between languages: "h-start"
   * has four in English and three in French.
   */
  guides: Guide[]
}

/**
 * All three arguments are strings, so the compiler can't notice when they are swapped: the title
 * comes first, then the line that sums it up, then the full text.
 */
const guide = (title: string, summary: string, text: string): Guide => ({ title, summary, text })

/**
 * The `Record` type demands an entry for every interface language, so adding one to that type
 * makes this object fail to compile until it has a list here. The lists may differ: "h-phone"
 * exists only in English, and it is also the only subject that is not `checked`. The texts use
 * typographic quotes and apostrophes, which need no escaping inside the single quotes of the code;
 * a straight apostrophe would end the string.
 */
export const helpSubjects: Record<InterfaceLanguage, Subject[]> = {
  en: [
    {
      sid: 'h-start',
      title: 'First steps',
      checked: true,
      guides: [
        guide(
          'Your first share in two minutes',
          'From the home page to LinkedIn, step by step.',
          'Choose an article that you would recommend to a client. “Share this week” puts it on the schedule at a good time; “Edit & share” lets you add a sentence of your own first.',
        ),
        guide(
          'Connect your networks',
          'Where your posts can go, and how to change that.',
          'Open Settings, then Account. Each network has a button that connects it, and switches for your own profile and the pages that you speak for.',
        ),
        guide(
          'Make the home page yours',
          'Sections, feeds and the sites that you would rather not see.',
          'Custom feeds bring the sites that you read anyway. To see less of a site, hide one of its articles and choose what should happen to the others.',
        ),
        guide(
          'Plan a week at a time',
          'A quarter of an hour on Monday is enough.',
          'Pick three to five articles and schedule them all. The calendar at the top of the page shows what is still to go out.',
        ),
      ],
    },
    {
      sid: 'h-words',
      title: 'Finding the right words',
      checked: true,
      guides: [
        guide(
          'Say why, not what',
          'The headline says what it is about. Your comment says why it matters.',
          'One sentence about a question that a client asked you does more than a summary. People answer people.',
        ),
        guide(
          'Hashtags: two are plenty',
          'How to be found without shouting.',
          'Take one that many follow and one that few do. Put them at the end, where they don’t interrupt the sentence.',
        ),
        guide(
          'What compliance looks at',
          'Promises, returns and other people’s names.',
          'A post is held back when it promises a result or names a client. The card says what was found; change the words and submit it again.',
        ),
      ],
    },
    {
      sid: 'h-phone',
      title: 'On your phone',
      checked: false,
      guides: [
        guide(
          'Share from the train',
          'Everything works on a small screen too.',
          'The menu is at the bottom of the page. What you have written is still there when the connection comes back after a tunnel.',
        ),
      ],
    },
  ],
  fr: [
    {
      sid: 'h-start',
      title: 'Premiers pas',
      checked: true,
      guides: [
        guide(
          'Votre premier partage en deux minutes',
          'De la page d’accueil à LinkedIn, étape par étape.',
          'Choisissez un article que vous recommanderiez à un client. « Partager cette semaine » le planifie à un bon moment ; « Modifier et partager » vous laisse d’abord ajouter une phrase à vous.',
        ),
        guide(
          'Connectez vos réseaux',
          'Où vont vos publications, et comment changer cela.',
          'Ouvrez les paramètres, puis Compte. Chaque réseau a un bouton pour le connecter, et des réglages pour votre profil et les pages dont vous êtes la voix.',
        ),
        guide(
          'Planifiez une semaine à la fois',
          'Un quart d’heure le lundi suffit.',
          'Choisissez de trois à cinq articles et planifiez-les tous. Le calendrier en haut de la page montre ce qui doit encore partir.',
        ),
      ],
    },
    {
      sid: 'h-words',
      title: 'Trouver les mots justes',
      checked: true,
      guides: [
        guide(
          'Dites pourquoi, pas quoi',
          'Le titre dit de quoi il s’agit. Votre commentaire dit pourquoi c’est important.',
          'Une phrase sur la question d’un client fait plus qu’un résumé. Les gens répondent aux gens.',
        ),
        guide(
          'Deux mots-clics suffisent',
          'Se faire trouver sans crier.',
          'Prenez-en un que beaucoup suivent et un que peu suivent. Mettez-les à la fin, où ils n’interrompent pas la phrase.',
        ),
      ],
    },
  ],
}
