/*
 * Describes sample notifications as plain data, each under a name of its own. An entry has its own
 * words, points to an article through its subject, or does both, as the story and the reactions
 * do. Ages are stored instead of dates, so the data doesn't grow old with the calendar. The check
 * with satisfies compares each entry with the interface but keeps the exact keys, and the type of
 * the names at the end is built from those keys.
 */
import type { Notification } from '@/notifications/Notification'
import type { InterfaceLanguage } from '@/session/types/DisObj'

/**
 * The order matters: all four parts are strings, so the compiler can't notice two that are
 * swapped. In the entries here, a button has both label and URL, or there is no button at all. The
 * URL may be a route such as main/shares/schedule, a path such as /terms, or the word close.
 */
type Words = [title: string, body: string, buttonLabel?: string, buttonUrl?: string]

/**
 * An entry carries no nid, so whoever turns it into a real notification has to supply one. Days
 * may be a fraction: 0.1 is 2 hours and 24 minutes. The subject may be the number 0, as in the
 * article entry, so test it against undefined; a test for truthiness would take the first article
 * for none. The type doesn't demand either words or a subject, so an entry with neither would
 * compile.
 */
export interface SampleNotification extends Omit<Notification, 'nid'> {
  /** Its age in days. */
  days: number
  /**
   * Once there are words, every interface language needs them. They needn't be translations of
   * each other: the modal entry announces a campaign in English and a weekly question in French,
   * and each language has its own button URL. Entries such as film and office leave the words out
   * and have only a subject.
   */
  words?: Record<InterfaceLanguage, Words>
  /** The article of the notification: the nth news article, the film, or one of the user's shares. */
  about?: number | 'film' | 'planned' | 'document' | 'post'
  /**
   * Left out rather than set to false, so readers get undefined for entries that don't have it.
   */
  alsoForConsumers?: boolean
}

/** One notification of each kind. */
export const sampleNotifications = {
  modal: {
    type: 'Text',
    style: 'modal',
    days: 3,
    words: {
      en: [
        'Spring campaign starts today',
        'Subscribe to the stream, and its articles are shared for you through the season.',
        'See the campaign',
        'main/articles/Spring campaign',
      ],
      fr: [
        'Une question chaque lundi',
        'Le flux « La question du lundi » vous donne de quoi lancer la semaine avec vos clients.',
        'Voir le flux',
        'main/articles/La question du lundi',
      ],
    },
  },
  banner: {
    type: 'Text',
    style: 'banner',
    days: 1,
    alsoForConsumers: true,
    words: {
      en: [
        'Your colleagues read this week’s picks 1,200 times',
        'Share one today while they are fresh.',
        'Show me',
        'main/articles/Trending',
      ],
      fr: [
        'Vos collègues ont lu 1 200 fois les choix de la semaine',
        'Partagez-en un aujourd’hui, pendant qu’ils sont frais.',
        'Voir',
        'main/articles/Tendances',
      ],
    },
  },
  card: {
    type: 'Text',
    style: 'card',
    days: 5,
    words: {
      en: [
        'Tell us what you think',
        'Three questions about the new reports. It takes a minute.',
        'Open the survey',
        '/survey',
      ],
      fr: [
        'Dites-nous ce que vous en pensez',
        'Trois questions sur les nouveaux rapports. Une minute suffit.',
        'Ouvrir le sondage',
        '/survey',
      ],
    },
  },
  article: { type: 'article', style: 'card', days: 2, about: 0 },
  story: {
    type: 'article',
    style: 'modal',
    days: 4,
    about: 5,
    words: {
      en: ['', 'Proud of what this team has built. #northlight'],
      fr: ['', 'Fiers de ce que cette équipe a construit. #northlight'],
    },
  },
  film: { type: 'Video', style: 'card', days: 6, about: 'film' },
  planned: { type: 'article', style: 'card', days: 8, about: 'planned' },
  document: { type: 'article', style: 'card', days: 9, about: 'document' },
  reactions: {
    type: 'Text',
    style: 'card',
    sysGenNotification: true,
    days: 0.1,
    alsoForConsumers: true,
    about: 'post',
    words: {
      en: ['New reactions to your posts', 'Five people liked what you shared, and two wrote something.'],
      fr: [
        'Nouvelles réactions à vos publications',
        'Cinq personnes ont aimé ce que vous avez partagé, deux ont écrit.',
      ],
    },
  },
  reminder: {
    type: 'Text',
    style: 'card',
    sysGenNotification: true,
    sysGenNotificationAction: true,
    days: 12,
    alsoForConsumers: true,
    words: {
      en: [
        'A quiet week ahead',
        'Nothing was scheduled after Thursday.',
        'Look at the schedule',
        'main/shares/schedule',
      ],
      fr: ['Une semaine calme en vue', 'Rien n’était prévu après jeudi.', 'Voir le calendrier', 'main/shares/schedule'],
    },
  },
  letter: {
    type: 'Email Template',
    style: 'card',
    days: 10,
    template: 'year-end',
    ecommFrequency: 'onetime',
    ecommThumbnail: '/pictures/article/papers-sky-4.svg',
    words: {
      en: ['Your year in review', 'Invite your clients to look back at the year, and ahead.'],
      fr: ['Votre bilan de l’année', 'Invitez vos clients à revenir sur l’année, et à regarder devant.'],
    },
  },
  series: {
    type: 'Email Template',
    style: 'card',
    days: 15,
    template: 'client-letter-1',
    ecommSubscribeId: 'client-letter',
    ecommFrequency: 'monthly',
    ecommThumbnail: '/pictures/article/chart-peach-2.svg',
    words: {
      en: ['The client letter', 'Our monthly letter: one subject, two pages, no advertising.'],
      fr: ['La lettre aux clients', 'Notre lettre mensuelle : un sujet, deux pages, aucune publicité.'],
    },
  },
  feeds: {
    type: 'Text',
    style: 'card',
    days: 20,
    alsoForConsumers: true,
    words: {
      en: [
        'Bring your own sources',
        'The sites that you read anyway can have a section on your home page.',
        'Add a feed',
        'main/settings/adv/feeds',
      ],
      fr: [
        'Ajoutez vos propres sources',
        'Les sites que vous lisez déjà peuvent avoir leur section sur votre page d’accueil.',
        'Ajouter un flux',
        'main/settings/adv/feeds',
      ],
    },
  },
  office: { type: 'article', style: 'card', days: 62, about: 9 },
  policy: {
    type: 'Text',
    style: 'modal',
    days: 210,
    words: {
      en: [
        'Our rules for social media are new',
        'They are shorter, and they say what you may do.',
        'Read them',
        '/terms',
      ],
      fr: [
        'Nos règles pour les médias sociaux ont changé',
        'Elles sont plus courtes, et disent ce que vous pouvez faire.',
        'Les lire',
        '/terms',
      ],
    },
  },
  welcome: {
    type: 'Text',
    style: 'modal',
    days: 390,
    alsoForConsumers: true,
    words: {
      en: ['Welcome to Amplisto', 'Pick an article, say what you think of it, and share it.', 'Got it', 'close'],
      fr: [
        'Bienvenue dans Amplisto',
        'Choisissez un article, dites ce que vous en pensez et partagez-le.',
        'Compris',
        'close',
      ],
    },
  },
} satisfies Record<string, SampleNotification>

/**
 * A union of the keys above, so a misspelt name doesn't compile. Annotating the object as a Record
 * instead of using satisfies would widen this to string. The price is that each entry keeps its
 * narrow type: to read an optional field from an arbitrary entry, treat it as a SampleNotification
 * first.
 */
export type SampleNotificationName = keyof typeof sampleNotifications
