/*
 * Holds the French wording for article cards and a few small neighbouring sections. The English
 * module is imported for its types alone, so this import loads nothing at run time; it makes the
 * compiler compare each section with its English namesake. Three of the sections, schedule,
 * compose and shareTools, are also spread into larger sections of the same names in shares.ts, so
 * an edit here changes those as well.
 */
import type * as en from '../en/cards'

/**
 * The bracketed [limit] and [Domain] are slots for values, not words to translate. Keep their
 * spelling, capitals and brackets exactly, or a replacement that looks for them will find nothing.
 */
export const card: typeof en.card = {
  like: 'J’aime cet article',
  lessOfThis: 'Masquer ou voir moins de contenu semblable',
  play: 'Lire la vidéo',
  videoFailed: 'Impossible de charger cette vidéo.',
  severalImages: 'Plusieurs images',
  suggested: 'Suggéré à votre organisation',
  notifications: 'Notifications',
  sharedOnce: 'Partagé une fois sur',
  sharedOften: 'Partagé plusieurs fois sur',
  sharedAt: 'partagé',
  shareTo: 'Partager sur :',
  notSharedTo: 'Non partagé sur :',
  openPost: 'Ouvrir la publication',
  cantGoTo: 'Ne peut pas être publié sur :',
  cantBePosted: 'Publication impossible',
  reconnect: 'Reconnecter',
  shareAgainTitle: 'Erreur lors du partage précédent',
  shareAgain: 'Partager de nouveau',

  success: 'C’est fait',
  thanks: 'Merci de votre rétroaction !',
  undone: 'Votre rétroaction sera annulée, comme vous l’avez demandé.',
  sourceUndone: 'Votre rétroaction sera annulée et la source ne sera plus limitée, comme vous l’avez demandé.',
  limited: 'À la suite de votre rétroaction, chaque flux ou résultat de recherche contiendra au plus [limit] articles de [Domain].',
  blocked: 'À la suite de votre rétroaction, [Domain] est bloqué dans tous les flux et résultats de recherche. Vous pouvez consulter ou modifier la liste de blocage dans les paramètres avancés.',
  advancedSettings: 'Paramètres avancés',
}

export const schedule: typeof en.schedule = {
  processing: 'En traitement',
  notComp: 'Non conforme',
  pendingApproval: 'Profil en attente',
}

export const advisorView: typeof en.advisorView = {
  pendingApproval: 'En attente d’approbation',
}

export const compose: typeof en.compose = {
  savedDraft: 'Brouillon enregistré',
}

export const contactShare: typeof en.contactShare = {
  shared: 'Partagé',
}

export const shareTools: typeof en.shareTools = {
  commentURLPlaceholder: 'https://go.example/x7Kq',
}
