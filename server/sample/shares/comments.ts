/**
 * Holds the words for the sample shares, by stream and by language. `shareWriter` in
 * `sampleShares.ts` copies the first table and takes comments from the front of each list, so
 * their order is the order of use, and a list that has run out leaves later shares without a
 * comment. The keys also decide which streams its articles come from by default, so a new key can
 * add a source. In `ownPosts`, the first text of each pair becomes a file name in an address, and
 * both languages need three pictures, because these are asked for by index 0 to 2.
 */
export const commentsByStream: Record<string, string[]> = {
  's-prof': [
    'A client asked me about this on Tuesday. I wish I had read it on Monday. #financialplanning',
    'The second question is the one that most people skip. Which one would you add?',
    'Nothing here is complicated. That is exactly why it so often waits until next year.',
    'I send this to families before our first meeting. It saves us half an hour, and a few worries.',
    'Read it together, not alone: it is a good excuse for a long breakfast. #planning',
    'Ten years ago I would have given another answer. Experience is a patient teacher.',
  ],
  's-trending': [
    'We tried something like this in our team last spring. Some of it stayed.',
    'I don’t agree with all of it, and that is why I am sharing it. What do you think?',
    'The graph in the middle is worth keeping. #work',
    'My colleagues have argued about this all week, in the kindest way.',
    'Read past the headline: the best part comes at the end.',
  ],
  's-partners': [
    'We use a version of this checklist in our office. Feel free to steal it.',
    'Small habits beat big systems. This one took us an afternoon. #advice',
    'For everybody who runs a practice: start with the last paragraph.',
    'Our clients noticed the difference within a month.',
  ],
  's-markets': [
    'A calm view from our research desk, for a week that was anything but.',
    'If you only look at one chart this week, take the third. #markets',
    'What moves the headlines is rarely what moves a good plan.',
    'Questions about what this means for you? My door is open, and so is my inbox.',
  ],
  's-prof-fr': [
    'Une cliente m’a posé cette question mardi. J’aurais aimé lire ceci lundi. #planification',
    'La deuxième question est celle que l’on oublie le plus souvent. Laquelle ajouteriez-vous ?',
    'Rien de compliqué ici. C’est sans doute pour cela que l’on remet toujours à l’an prochain.',
    'À lire à deux, devant un bon café.',
    'J’envoie cet article aux familles avant notre premier rendez-vous.',
  ],
  's-trending-fr': [
    'Nous avons essayé dans notre équipe. Certaines habitudes sont restées.',
    'Je ne suis pas d’accord avec tout, et c’est pour cela que je le partage. Et vous ?',
    'Le graphique du milieu vaut la peine d’être gardé. #travail',
    'À lire jusqu’au bout : le meilleur vient à la fin.',
  ],
  's-markets-fr': [
    'Le regard posé de notre équipe de recherche, après une semaine agitée.',
    'S’il ne fallait retenir qu’un graphique cette semaine, ce serait le troisième. #marchés',
    'Ce qui fait les manchettes change rarement un bon plan.',
  ],
  's-practice-fr': [
    'Nous utilisons une liste semblable au bureau. Servez-vous !',
    'De petites habitudes valent mieux que de grands systèmes. #conseil',
    'Nos clients ont remarqué la différence en un mois.',
  ],
}

/** Posts without an article. */
export const ownPosts = {
  en: {
    pictures: [
      ['table-moss-3', 'Eleven people, one very long table and not a single slide. Thank you for a lovely team day.'],
      ['skyline-peach-2', 'Early train, good company. On my way to see our colleagues in Lyon. #northlight'],
      ['cup-sky-4', 'First coffee of our open morning. Come by, bring a question.'],
    ],
    document: [
      'your-first-meeting',
      'What to bring to your first meeting with us, on one page. Print it, lose it, print it again.',
    ],
    draft: 'Three things I learnt from my clients this year:',
  },
  fr: {
    pictures: [
      [
        'table-moss-3',
        'Onze personnes, une très longue table et pas une seule diapositive. Merci pour cette belle journée !',
      ],
      ['skyline-peach-2', 'Train du matin, bonne compagnie. En route pour Lyon. #northlight'],
      ['cup-sky-4', 'Premier café de notre matinée portes ouvertes. Passez nous voir.'],
    ],
    document: ['votre-premier-rendez-vous', 'Ce qu’il faut apporter au premier rendez-vous, sur une seule page.'],
    draft: 'Trois choses que mes clients m’ont apprises cette année :',
  },
} satisfies Record<
  'en' | 'fr',
  { pictures: [seed: string, comment: string][]; document: [name: string, comment: string]; draft: string }
>
