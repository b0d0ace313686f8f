/*
 * Collects the French wording that many screens have in common: tooltips, tips, dates and relative
 * times, small dialogs, service messages and everyday button labels. Nothing is computed here;
 * each section is a constant object, and those annotated with an English type must have the keys
 * that type requires and no unknown ones. Several strings are not whole sentences but pieces to be
 * joined to a number, a name or an address, so their leading and trailing spaces are part of the
 * text.
 */
import type * as en from '../en/common'

/**
 * This pair is annotated as string instead of by the English export. A const initialised with a
 * plain string has that exact text as its type, which a translation could not satisfy. Both words
 * are in the feminine, so they fit only beside a feminine noun.
 */
export const enabled: string = 'activée'
export const disabled: string = 'désactivée'

export const mouseOver: typeof en.mouseOver = {
  dateRange: 'Choisir une période',
  searchTerms: 'Termes de recherche',
  selectStreams: 'Choisir des flux',
  moreOptions: 'Plus d’options',
  addArticle: 'Ajouter votre propre article',
  seeShreHstry: 'Voir l’historique de vos partages',
  removeNetwork: 'Retirer le réseau',
  switchUser: 'Changer d’utilisateur',
  addRSS: 'Ajouter un flux RSS',
  startSearch: 'Lancer la recherche',
  searchOptions: 'Options de recherche',
  filteredFor: 'Filtre actuel :',
}

/**
 * These are patterns, not prose: their letters stand for parts of a date and must not be turned
 * into French initials. Case matters too, since MM is the month and mm the minutes, while HH
 * counts hours from 00 to 23. Read that way, 5 March 2024 at seven minutes past two in the
 * afternoon becomes 05/03/2024 14:07.
 */
export const format: typeof en.format = {
  date: 'dd/MM/yyyy',
  dateTime: 'dd/MM/yyyy HH:mm',
}

/**
 * The search tips differ in scope: everything, scheduled posts, the user's own posts, or
 * notifications. Keep that difference when rewording, since it is all that tells them apart.
 */
export const tips: typeof en.tips = {
  addPost: 'Ajoutez ce partage à votre file d’attente et il sera planifié automatiquement au meilleur moment cette semaine.',
  customizePost: 'Ajoutez votre propre commentaire, puis choisissez où et quand partager.',
  searchPostAll: 'Cherchez dans tout votre contenu.',
  searchPostSchedule: 'Cherchez parmi vos publications planifiées.',
  searchPost: 'Cherchez parmi vos publications.',
  searchPostNotification: 'Cherchez parmi vos notifications.',
  adjustInterest: 'Cliquez pour ajuster votre contenu dans les flux qui le permettent.',
  compose: 'Rédigez une publication personnalisée à partir de contenu que vous avez trouvé ou créé.',
  filterPost: 'Affichez seulement le contenu que vous voulez voir.',
  history: 'Voyez ce que vous avez planifié et ce que vous avez déjà partagé.',
  settings: 'Connectez vos réseaux et réglez l’application à votre goût.',
  reports: 'Voyez les résultats de vos partages et ce que votre auditoire apprécie.',
  viewPost: 'Vous pouvez lire ce contenu, mais pas le partager.',
  shareNow: 'Partagez ce contenu dès maintenant.',
  shareSoon: 'Votre contenu sera partagé peu après son approbation',
}

/**
 * Singular entries are complete phrases, while the plural ones start with a space so that a count
 * can be put straight in front: 5 followed by minutesAgo reads "5 minutes". Trimming these strings
 * would glue the number to the word.
 */
export const timeAgo: typeof en.timeAgo = {
  justNow: 'Maintenant',
  minuteAgo: 'Il y a 1 minute',
  minutesAgo: ' minutes',
  minsAgo: ' min',
  hourAgo: 'Il y a 1 heure',
  hoursAgo: ' Heures',
  yesterday: 'Hier',
  daysAgo: ' Jours',
  oneWeek: 'Il y a 1 semaine',
  weeksAgo: ' semaines',
}

/**
 * The weekdays run from Sunday to Saturday, the order of JavaScript's Date.getDay(), where 0 is
 * Sunday: index 0 gives Dim and index 6 gives Sam. Moving Monday to the front, as French calendars
 * often do, would shift the names for code that indexes by that number. The next and prev labels
 * speak of months, not days.
 */
export const datePicker: typeof en.datePicker = {
  next: 'Le mois prochain',
  prev: 'Le mois précédent',
  title: 'Choisir un jour',
  available: 'disponible',
  unavailable: 'non disponible',
  taken: 'Jours avec des publications planifiées',
  weekdays: ['Dim', 'Lun', 'Mar', 'Mer', 'Jeu', 'Ven', 'Sam'],
}

/**
 * The capitals are typed into the strings, accents included, so they do not depend on a style that
 * changes case. A new tab label needs the same treatment to match its neighbours.
 */
export const tabs: typeof en.tabs = {
  history: 'HISTORIQUE',
  schedule: 'CALENDRIER',
  recommended: 'RECOMMANDATIONS',
  draft: 'BROUILLONS',
  account: 'COMPTE',
  notifications: 'PRÉFÉRENCES DE COMMUNICATION',
  advanced: 'AVANCÉ',
}

export const artCatModal: typeof en.artCatModal = {
  searchCategory: 'Rechercher une catégorie',
}

export const artEmailCopyModal: typeof en.artEmailCopyModal = {
  editText: 'Modifiez votre texte',
  btnCopy: 'Copier',
  btnOk: 'OK',
}

export const companyModal: typeof en.companyModal = {
  namePlaceHolder: 'Saisissez le nom de l’entreprise',
  btnCancel: 'Annuler',
}

export const multiSelectModal: typeof en.multiSelectModal = {
  btnClear: 'Effacer',
}

export const timePickerModal: typeof en.timePickerModal = {
  btnSet: 'Définir',
  title: 'Choisir une heure',
}

/**
 * Some messages carry line-break tags and need to be rendered as HTML, or the tags appear as text.
 * The variants for an account owner end with a colon and two breaks, leaving room for a name
 * below, and noConnection ends with a space so that an address can follow. The 15 minutes in
 * chooseDate is only wording: it does not follow a change to the limit that the scheduling code
 * applies.
 */
export const service: typeof en.service = {
  updateMsg: 'Votre application doit être mise à jour. Cliquez sur OK pour lancer la mise à jour automatique.',
  updateFromAppStoreMsg: 'Votre application doit être mise à jour. Rendez-vous dans l’App Store ou sur Google Play pour obtenir la dernière version.',
  validURL: 'Saisissez une adresse URL de connexion valide.',
  unableToConnectToServer: 'Impossible d’établir une connexion avec le serveur.',
  unableToUnzip: 'Impossible de décompresser l’archive.',
  roleWithoutContent: 'Communiquez avec l’administrateur de votre programme : votre rôle ne vous donne pas accès au contenu.',
  technicalIssue: 'Désolé, nous éprouvons des difficultés techniques.',
  offline: 'Pas de connexion pour le moment. Réessayez dès qu’elle sera rétablie.',
  tooLarge: 'C’est trop volumineux pour être envoyé. Choisissez un fichier plus petit.',
  noConnection: 'Désolé, nous avons un petit problème, mais nous y travaillons. Essayez de redémarrer l’application. Si le problème persiste, écrivez à ',
  great: 'Parfait !',
  clickEdit: 'Cliquez maintenant sur Modifier pour voir où ira la publication.',
  tryChangingInterest: 'Modifiez vos centres d’intérêt pour obtenir des articles plus pertinents.',
  tryDateChanging: 'Modifiez la période choisie pour obtenir des articles plus pertinents.',
  changeInterest: 'Modifiez vos centres d’intérêt.',
  turnStreamOnOff: 'Activez ou désactivez des flux.',
  changeSocialNetworkDefault: 'Modifiez vos réseaux sociaux par défaut dans les paramètres.',
  chooseOneSocialNetwork: 'Choisissez au moins un réseau social',
  chooseOneSocialNetworkAdvisor: 'Choisissez au moins un réseau social pour ce propriétaire de compte :<br /> <br />',
  defaultSocialNetworkTitle: 'Ajouter un réseau social par défaut ?',
  defaultSocialNetworkBodyCompliant: 'Aucun réseau social par défaut n’est défini.<br/><br/>Pour planifier cette publication, ouvrez les paramètres et vérifiez la conformité afin d’ajouter un réseau par défaut.',
  defaultSocialNetworkBodyCompliantAdvisor: 'Aucun réseau social par défaut n’est défini.<br/><br/>Pour planifier cette publication, ouvrez les paramètres et vérifiez la conformité afin d’ajouter un réseau par défaut pour ce propriétaire de compte :<br /> <br />',
  defaultSocialNetworkBody: 'Aucun réseau social par défaut n’est défini.<br/><br/>Ajoutez un réseau par défaut dans les paramètres, ou personnalisez cet article pour choisir un réseau social.',
  defaultSocialNetworkBodyAdvisor: 'Aucun réseau social par défaut n’est défini.<br/><br/>Ajoutez un réseau par défaut dans les paramètres, ou personnalisez cet article pour choisir un réseau social pour ce propriétaire de compte :<br /> <br />',
  validDate: 'Choisissez une date valide.',
  chooseDate: 'Planifiez au moins 15 minutes à l’avance.',
  expiredDateInFuture: 'Cette publication a été replanifiée au dernier moment possible avant l’expiration du contenu.',
  expiredDate: 'Ce contenu est expiré et ne peut pas être partagé.',
  expiredDateBookMark: 'Ce contenu est expiré et ne peut pas être ajouté aux signets.',
  addCustomFeeds: 'Ajouter des flux personnalisés',
  bookmarks: 'Signets',
  previouslyHiddenArticles: 'Articles précédemment masqués',
  checkYourWatchOrCalendar: 'Ce moment est déjà passé. Vérifiez votre montre ou votre calendrier.',
}

export const timePickerTemplate: typeof en.timePickerTemplate = {
  increaseHours: 'Augmenter les heures',
  decreaseHours: 'Diminuer les heures',
  increaseMinutes: 'Augmenter les minutes',
  decreaseMinutes: 'Réduire les minutes',
  changePeriod: 'Période de changement',
}

/**
 * A few keys share one French word, such as eCommunication and btnEmail, both "Courriel". They
 * stay separate because the English type asks for each key, and because a label and a button may
 * need different wording later. The two msgSorry entries form a pair: the first reports that there
 * is no data, the second suggests what to do about it.
 */
export const sharedTerms: typeof en.sharedTerms = {
  close: 'Fermer',
  loading: 'Chargement',
  btnBack: 'Retour',
  btnPrev: 'précédent',
  btnNext: 'suivant',
  profile: 'Profil',
  webSharePage: 'Page de partage Web',
  profileMsg: 'Votre profil servira uniquement à établir la connexion avec les pages que vous gérez.',
  content: 'Contenu',
  eCommunication: 'Courriel',
  btnEmail: 'Courriel',
  click: 'Clic',
  relatedArticles: 'Contenu connexe',
  relatedArticle: 'Article lié',
  all: 'Tous',
  goToSettings: 'Aller aux paramètres',
  continue: 'Continuer',
  msgSorry: 'Désolé, aucune donnée n’est disponible.',
  msgSorry2: 'Partagez plus d’articles ou vérifiez les filtres.',
  addComment: 'Ajouter un commentaire',
  likes: 'Réaction',
  comments: 'Commentaire',
  remove: 'Retirer',
  error: 'Erreur',
  allStreams: 'Tous les flux',
  allSubscribed: 'Tous les abonnements',
  allCorporate: 'Tous les flux d’entreprise',
  allTrending: 'Flux tendance',
  allCurated: 'Tous les flux organisés',
  personal: 'Personnel',
  professional: 'Professionnel',
  add: 'Ajouter',
  tryAgain: 'Réessayer',
  nothingFound: 'Aucun résultat',
}
