/*
 * Provides the French texts for leads as templates: a list of news, an introduction, a continued
 * conversation and the job titles. `writeLead` replaces the placeholders, where `{p}`, `{q}` and
 * `{r}` stand for people, `{c}` and `{d}` for companies, and `{city}` for the place. It also reads
 * from the placeholders who takes part, so the wording decides which people and companies a lead
 * lists. An unknown key would appear as the word undefined in the text.
 */
import { split } from './names'
import type { Stories } from './stories'

/**
 * Without a story of its own, lead n takes `news[n % 8]`, so the order here decides which text a
 * number gets: leads 4 and 12 are both about the vineyards. That story brings its own `places`,
 * which replace the city, and names no company, so its picture is that of a person. `amount` is
 * given for the `HNW` stories only. The conversation has no lines, so its title must contain
 * `{p}`, or the lead would have no name. The twelve jobs are picked by n % 12.
 */
export const frenchStories: Stories = {
  news: [
    {
      kind: 'HNW',
      title: '{c} trouve des investisseurs pour son deuxième site',
      amount: 7.5,
      lines: [
        'L’argent servira à un deuxième site à {city}, avec de la place pour soixante personnes. {d} participe aussi.',
        'L’entreprise n’a pas dit qui a vendu des parts à cette occasion.',
      ],
    },
    {
      kind: 'EJC',
      title: '{p} prend la tête de {c}',
      lines: [
        'Le choix est fait chez {c} : {p} commence à {city} le mois prochain, après neuf ans chez {d}.',
        'Le conseil voulait quelqu’un « qui demande avant de décider ». {p} a demandé un bureau près de l’atelier.',
      ],
    },
    {
      kind: 'EF',
      title: '{p} rend l’ancien hangar à bateaux à {city}',
      lines: [
        'Le hangar à bateaux de la rive nord rouvre cet été. {p} a payé le toit, le ponton et un moniteur pour les trois premières années.',
        'C’est le troisième don de ce genre, après une bibliothèque et une chorale.',
      ],
    },
    {
      kind: 'HNW',
      title: '{c} et {d} ne font plus qu’un',
      amount: 112,
      lines: [
        'Deux voisins, rivaux depuis des décennies, partageront le même toit à {city}. Les propriétaires de {c} reçoivent la moitié en argent et l’autre en actions.',
        '{p}, {q} et {r} détenaient chacun un tiers de l’entreprise.',
        'Les clients ne devraient rien remarquer, promet {q}, « sauf des files plus courtes ».',
      ],
    },
    {
      kind: 'HNW',
      title: 'Trois familles vendent leurs vignobles',
      places: ['Vallée de l’Okanagan', 'Niagara', 'Sonoma'],
      amount: 19,
      lines: [
        'Un fonds agricole a acheté trois vignobles d’un coup. Les familles gardent leur maison, et le premier rang de vignes devant elle.',
        '{p} parle au nom des vendeurs.',
      ],
    },
    {
      kind: 'EJC',
      title: '{c} renouvelle sa direction',
      lines: [
        'Trois sièges, trois nouveaux noms : {p} dirigera les finances de {c}, {q} reprend la production, et {r} revient à {city} pour mener la recherche.',
        '{p} travaillait chez {d}. {q} a commencé dans l’entreprise comme stagiaire.',
        'Le fondateur passe au conseil « pour écouter plus et parler moins ».',
      ],
    },
    {
      kind: 'HNW',
      title: '{c} est vendue à {d}',
      amount: 48,
      lines: [
        'Après trente et un ans à la même adresse, {c} change de mains. {d} reprend les quatre sites de {city} et garde le nom sur la porte.',
        '{p}, qui a fondé l’entreprise grâce au prêt d’une tante, reste encore un an. « Ensuite, j’apprends la voile », dit {p}.',
        '{q} a mené les négociations et détient un cinquième des parts.',
        'Ni {p} ni {q} n’ont voulu dire ce qu’ils feront du produit de la vente.',
      ],
    },
    {
      kind: 'EF',
      title: '{p} vend sa collection d’horloges',
      lines: [
        'Deux cents horloges, toutes en marche : la collection de {p} a été vendue samedi à {city}, en un seul lot et en onze minutes.',
        '« Ma maison est bien silencieuse », dit {p}, qui cherche un projet pour les dix prochaines années.',
      ],
    },
  ],
  introduction: {
    kind: 'EI',
    title: '{p} aimerait vous rencontrer',
    lines: ['Un de vos clients propose de vous présenter {p}, de {c}, qui vient de s’installer à {city}.'],
  },
  jobs: split(`Fondation d’entreprise | Direction financière | Direction des opérations | Gestion de patrimoine
    | Direction générale | Chirurgie | Conception de produits | Architecture | Direction des ventes
    | Conseil d’administration | Conseil aux entreprises | Ressources humaines`),
  conversation: { kind: 'LIFE', title: 'La conversation avec {p} continue', lines: [] },
}
