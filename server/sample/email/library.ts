/*
 * Holds the catalogue of sample e-mails as two constant lists: single e-mails, which are sent one
 * by one, and series, which come out in a rhythm. Both carry their texts in English and French and
 * name a drawing for their picture. Times are kept as day offsets, so that the code that reads
 * them can count from the current day. The sendings in sendings.ts point to single e-mails by id,
 * and the subscriptions there point to series in the same way.
 */
import type { EditableType, Frequency } from '@/email/records'
import type { Drawing } from '../../pictures/articles'

/**
 * The order within the pair matters: the title is at index 0 and the description at index 1, as in
 * `fr[0]` for the French title. Both languages are required, so an entry without a translation
 * doesn't compile. Since the interfaces below extend this type, `en` and `fr` lie directly on the
 * entry and not in an object of their own.
 */
type InBoth = Record<'en' | 'fr', [title: string, description: string]>

/**
 * Adds to the texts what decides where the e-mail is listed and when it can be used. A missing
 * optional field means that the restriction or mark doesn't apply; no entry spells out a `false`.
 */
export interface SingleEmail extends InBoth {
  /**
   * Used as `ecommid` in `sampleSendings`. Both are plain strings, so the compiler won't notice
   * when an id is renamed in one place only. No id occurs twice, not even across the two lists,
   * and a new one should keep to that.
   */
  id: string
  /**
   * Keys of `categories`. The type accepts any string, so a misspelt key shows up only when its
   * label is looked up. An entry may belong to more than one: `year-end` is under both care and
   * planning.
   */
  categories: string[]
  /**
   * The name of a drawing, checked by the compiler against the drawings that exist. Within each
   * list no drawing is used twice, but the lists share some, such as `cup` for `welcome` and for
   * `monday-thought`.
   */
  picture: Drawing
  /**
   * Either `customizable` or left out in this catalogue. The entries in `sampleSendings` that have
   * a greeting of the user's own refer only to customizable e-mails, so taking the type away from
   * one of them would leave a greeting on a text that can't be edited.
   */
  type?: EditableType
  /** The days on which it may be sent, counted from today. */
  days?: [from: number, until: number]
  /** The approval ends after so many days. */
  reviewedFor?: number
  /**
   * Only three entries set this. For the others it is `undefined` and not `false`, which matters
   * to a strict comparison.
   */
  bookmarked?: boolean
}

/**
 * A series has no categories and no window of days; its rhythm takes their place. The two flags
 * mark the special cases in which nothing more is to be expected from it for now or for good.
 */
export interface Series extends InBoth {
  /**
   * Used as `id` in `sampleSubscriptions`, again without a check by the compiler. None of the
   * subscribed series is empty or ended, so a change of those flags should look there first.
   */
  id: string
  /**
   * `onetime` is excluded because it would describe a single e-mail, so the compiler rejects it in
   * this list. Each of the six rhythms used here has at least two series; monthly and quarterly
   * have a third one, which is the empty and the ended series respectively.
   */
  frequency: Exclude<Frequency, 'onetime'>
  picture: Drawing
  /** No issue is planned. */
  empty?: boolean
  /** The organisation has stopped the series. */
  ended?: boolean
}

/**
 * The keys are what `SingleEmail.categories` contains, and the values are the labels in both
 * languages. A new category needs its entry here before an e-mail refers to it, since a lookup of
 * an unknown key gives `undefined`.
 */
export const categories: Record<string, Record<'en' | 'fr', string>> = {
  care: { en: 'Client care', fr: 'Relation client' },
  planning: { en: 'Planning', fr: 'Planification' },
  markets: { en: 'Markets', fr: 'Marchés' },
  events: { en: 'Events', fr: 'Événements' },
}

/**
 * The windows are chosen to show different states. Today lies inside those of `evening`, `outlook`
 * and `pension-talk`, while `summer` ran from 120 to 30 days ago and is over. `outlook` also has
 * the shorter approval: day 45 is within its window, which lasts until day 60, but after the 30
 * days of `reviewedFor`. Scheduled sendings depend on these numbers: `pension-talk` is planned for
 * day 12 and its window closes on day 14, so a shorter window would leave that sending outside.
 */
export const singleEmails: SingleEmail[] = [
  {
    id: 'welcome',
    categories: ['care'],
    picture: 'cup',
    type: 'customizable',
    bookmarked: true,
    en: [
      'Welcome to Northlight',
      'A warm start for new clients: who we are, whom to call, and what happens in the first three months.',
    ],
    fr: [
      'Bienvenue chez Northlight',
      'Un bon départ pour les nouveaux clients : qui nous sommes, qui appeler, et ce qui se passe les trois premiers mois.',
    ],
  },
  {
    id: 'birthday',
    categories: ['care'],
    picture: 'balloons',
    type: 'customizable',
    en: ['Happy birthday', 'A short wish with room for a line of your own.'],
    fr: ['Bon anniversaire', 'Un petit mot, avec de la place pour une phrase de votre main.'],
  },
  {
    id: 'year-end',
    categories: ['care', 'planning'],
    picture: 'clock',
    type: 'customizable',
    bookmarked: true,
    en: [
      'Your year in review',
      'Invites a client to look back at the year together, with three questions to think about before the meeting.',
    ],
    fr: [
      'Votre bilan de l’année',
      'Invite un client à revenir ensemble sur l’année, avec trois questions à se poser avant le rendez-vous.',
    ],
  },
  {
    id: 'markets-move',
    categories: ['markets'],
    picture: 'boat',
    type: 'customizable',
    en: [
      'When markets move',
      'Calm words for restless weeks: what has happened, what hasn’t changed, and why staying put is a decision too.',
    ],
    fr: [
      'Quand les marchés bougent',
      'Des mots calmes pour des semaines agitées : ce qui s’est passé, ce qui n’a pas changé, et pourquoi ne rien faire est aussi une décision.',
    ],
  },
  {
    id: 'evening',
    categories: ['events'],
    picture: 'skyline',
    type: 'customizable',
    days: [-10, 40],
    en: [
      'An evening for clients',
      'Invitation to the spring evening in the gallery, with the date, the way there, and a place for your own greeting.',
    ],
    fr: [
      'Une soirée pour nos clients',
      'Invitation à la soirée de printemps à la galerie, avec la date, le chemin, et une place pour votre propre salutation.',
    ],
  },
  {
    id: 'retirement',
    categories: ['planning'],
    picture: 'signpost',
    type: 'customizable',
    en: ['Retirement in five steps', 'What to settle ten, five and two years before the last day at work.'],
    fr: ['La retraite en cinq étapes', 'Ce qu’il faut régler dix, cinq et deux ans avant le dernier jour de travail.'],
  },
  {
    id: 'tax',
    categories: ['planning'],
    picture: 'papers',
    en: [
      'Tax season: what to prepare',
      'One list of papers, one date to remember, and one form that most people forget.',
    ],
    fr: [
      'Saison des impôts : que préparer',
      'Une liste de papiers, une date à retenir, et un formulaire que presque tout le monde oublie.',
    ],
  },
  {
    id: 'outlook',
    categories: ['markets'],
    picture: 'chart',
    days: [-5, 60],
    reviewedFor: 30,
    en: ['Outlook for the quarter', 'Three charts and one page of plain words on growth, prices and interest.'],
    fr: [
      'Perspectives du trimestre',
      'Trois graphiques et une page de mots simples sur la croissance, les prix et les taux.',
    ],
  },
  {
    id: 'pension-talk',
    categories: ['events', 'planning'],
    picture: 'circles',
    days: [-2, 14],
    en: [
      'Online talk: pensions explained',
      'Forty minutes, no slides, and time for questions. The recording comes by itself afterwards.',
    ],
    fr: [
      'Causerie en ligne : les pensions expliquées',
      'Quarante minutes, sans diapositives, et du temps pour les questions. L’enregistrement suit tout seul.',
    ],
  },
  {
    id: 'first-home',
    categories: ['planning'],
    picture: 'houses',
    en: ['Buying a first home', 'How much is enough to begin, and which costs come after the keys.'],
    fr: ['Acheter un premier logement', 'Combien faut-il pour commencer, et quels frais viennent après les clés.'],
  },
  {
    id: 'children',
    categories: ['planning', 'care'],
    picture: 'coins',
    en: ['Saving for a child', 'Small sums, long years: three ways to begin, compared.'],
    fr: ['Épargner pour un enfant', 'Petites sommes, longues années : trois façons de commencer, comparées.'],
  },
  {
    id: 'parents',
    categories: ['care'],
    picture: 'umbrella',
    en: ['Looking after parents', 'What to talk about early: papers, care, and who decides when nobody can be asked.'],
    fr: [
      'Prendre soin de ses parents',
      'Ce dont il faut parler tôt : les papiers, les soins, et qui décide quand on ne peut plus demander.',
    ],
  },
  {
    id: 'fraud',
    categories: ['care'],
    picture: 'paths',
    bookmarked: true,
    en: ['How to spot a fraud', 'Five signs that a message isn’t from us, and the number to call when in doubt.'],
    fr: [
      'Reconnaître une fraude',
      'Cinq signes qu’un message ne vient pas de nous, et le numéro à appeler en cas de doute.',
    ],
  },
  {
    id: 'thanks',
    categories: ['care'],
    picture: 'leaves',
    en: ['Thank you for your trust', 'For the day on which somebody has been a client for five, ten or twenty years.'],
    fr: ['Merci de votre confiance', 'Pour le jour où quelqu’un est client depuis cinq, dix ou vingt ans.'],
  },
  {
    id: 'summer',
    categories: ['events'],
    picture: 'landscape',
    days: [-120, -30],
    en: ['Summer party', 'Last summer’s invitation. It stays here as a model for the next one.'],
    fr: ['Fête d’été', 'L’invitation de l’été passé. Elle reste ici comme modèle pour la prochaine.'],
  },
]

/**
 * Grouped by rhythm from weekly to varying, with the two special cases at the end: `green-finance`
 * has no issue planned and `old-letter` has been stopped. Both keep a normal frequency, so the
 * frequency alone doesn't tell whether another issue is coming; the flags have to be read as well.
 */
export const allSeries: Series[] = [
  {
    id: 'market-week',
    frequency: 'weekly',
    picture: 'chart',
    en: ['The market week', 'Every week: what moved, why, and what it means for people who plan in years.'],
    fr: [
      'La semaine des marchés',
      'Chaque semaine : ce qui a bougé, pourquoi, et ce que cela veut dire quand on planifie en années.',
    ],
  },
  {
    id: 'monday-thought',
    frequency: 'weekly',
    picture: 'cup',
    en: ['A thought for Monday', 'One short idea about money and life, readable before the first coffee is cold.'],
    fr: [
      'Une idée pour lundi',
      'Une idée courte sur l’argent et la vie, lisible avant que le premier café refroidisse.',
    ],
  },
  {
    id: 'money-at-home',
    frequency: 'biweekly',
    picture: 'houses',
    en: ['Money at home', 'Household questions, answered in two minutes: insurance, subscriptions, pocket money.'],
    fr: ['L’argent à la maison', 'Les questions du ménage en deux minutes : assurances, abonnements, argent de poche.'],
  },
  {
    id: 'business-owners',
    frequency: 'biweekly',
    picture: 'bridge',
    en: ['For business owners', 'Cash, people and succession, from somebody who has sold a firm of their own.'],
    fr: ['Pour les entrepreneurs', 'Trésorerie, équipe et relève, par quelqu’un qui a vendu sa propre entreprise.'],
  },
  {
    id: 'client-letter',
    frequency: 'monthly',
    picture: 'papers',
    en: ['The client letter', 'Our monthly letter: one subject, two pages, no advertising.'],
    fr: ['La lettre aux clients', 'Notre lettre mensuelle : un sujet, deux pages, aucune publicité.'],
  },
  {
    id: 'retired',
    frequency: 'monthly',
    picture: 'landscape',
    en: ['After work', 'For people who have retired: travel, health, giving, and what to do with Tuesdays.'],
    fr: ['Après le travail', 'Pour les retraités : voyages, santé, dons, et que faire des mardis.'],
  },
  {
    id: 'quarterly-outlook',
    frequency: 'quarterly',
    picture: 'table',
    en: ['Quarterly outlook', 'Where we think growth, prices and interest are going, and how sure we are.'],
    fr: [
      'Perspectives trimestrielles',
      'Où nous voyons aller la croissance, les prix et les taux, et à quel point nous en sommes sûrs.',
    ],
  },
  {
    id: 'portfolio-notes',
    frequency: 'quarterly',
    picture: 'tiles',
    en: ['Notes on portfolios', 'What we bought, what we sold, and what we would do differently.'],
    fr: ['Notes de portefeuille', 'Ce que nous avons acheté, vendu, et ce que nous ferions autrement.'],
  },
  {
    id: 'season-greetings',
    frequency: 'annually',
    picture: 'balloons',
    en: ['Season’s greetings', 'Once a year, in December, with a picture that a client’s child has drawn.'],
    fr: ['Vœux de fin d’année', 'Une fois par an, en décembre, avec un dessin de l’enfant d’un client.'],
  },
  {
    id: 'tax-calendar',
    frequency: 'annually',
    picture: 'clock',
    en: ['The tax calendar', 'Every date that matters in the coming year, on one page for the fridge.'],
    fr: ['Le calendrier fiscal', 'Toutes les dates qui comptent l’an prochain, sur une page pour le frigo.'],
  },
  {
    id: 'breaking',
    frequency: 'varies',
    picture: 'signpost',
    en: ['When something happens', 'Goes out only when news can’t wait, about ten times a year.'],
    fr: [
      'Quand il se passe quelque chose',
      'Ne part que lorsque la nouvelle ne peut pas attendre, une dizaine de fois par an.',
    ],
  },
  {
    id: 'book-club',
    frequency: 'varies',
    picture: 'books',
    en: ['What we are reading', 'A book now and then, and why it was worth the evenings.'],
    fr: ['Ce que nous lisons', 'Un livre de temps en temps, et pourquoi il valait les soirées.'],
  },
  {
    id: 'green-finance',
    frequency: 'monthly',
    picture: 'leaves',
    empty: true,
    en: ['Greener money', 'A new series on lasting investments. The first e-mail is being written.'],
    fr: [
      'L’argent plus vert',
      'Une nouvelle série sur les placements durables. Le premier courriel est en cours d’écriture.',
    ],
  },
  {
    id: 'old-letter',
    frequency: 'quarterly',
    picture: 'umbrella',
    ended: true,
    en: ['The yellow letter', 'The forerunner of the client letter, which has taken its place.'],
    fr: ['La lettre jaune', 'L’ancêtre de la lettre aux clients, qui l’a remplacée.'],
  },
]
