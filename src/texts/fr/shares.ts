/*
 * Provides the French text for writing, scheduling, listing and previewing shares. Three sections
 * begin by spreading their smaller namesakes from cards.ts, so shared keys are written once, and
 * the English type is checked against the merged result. Because the spread comes first, a key
 * repeated below it would replace the one from cards.ts. videoRules is a private constant that
 * feeds two entries of compose. In later.ts this module is spread first, so an export of the same
 * name in a later module would replace the one from here.
 */
import type * as en from '../en/shares'
import * as inCards from './cards'

/**
 * Some entries are fragments whose spaces matter: add ends with a space and or has one on each
 * side, so add, video, or and pdf join as "Ajouter vidéo ou PDF". The longer addImage entries are
 * whole phrases because French needs articles that such joining cannot supply. The pre-check texts
 * cover four outcomes: passed, doubtful but still sendable with a manual review, rejected until
 * corrected, and not carried out at all. That last one must not sound like a verdict on the
 * comment. With 12 characters over, tooLong reads "12 de trop".
 */
export const shareTools: typeof en.shareTools = {
  ...inCards.shareTools,
  policyViolation: 'Infraction à la politique',
  btnBack: 'Retour',
  btnEmail: 'Partager par courriel',
  btnSMS: 'Partager par texto',
  btnShareNow: 'Partager maintenant',
  btnShareSoon: 'Partager bientôt',
  shareto: 'Partager sur',
  arrivedAfterAll: 'Votre publication a été enregistrée avant la coupure de la connexion.',
  neverArrived: 'La connexion a été coupée avant que votre publication nous parvienne. Elle n’a pas été enregistrée : veuillez la partager à nouveau.',
  newPostScheduled: 'Nouvelle publication planifiée',
  btnLoad: 'Charger',
  remove: 'Retirer',
  addImage: 'Ajouter des images',
  add: 'Ajouter ',
  video: 'vidéo',
  pdf: 'PDF',
  or: ' ou ',
  at: 'à',
  pdfAddImg: 'Ajouter une image',
  addImageVideo: 'Ajouter des images ou une vidéo',
  addPdf: 'Ajouter un PDF',
  addImagePdf: 'Ajouter des images ou un PDF',
  addImageVideoPdf: 'Ajouter des images, une vidéo ou un PDF',
  commentPlaceHolder: 'Écrivez un commentaire sur cette publication…',
  mentionsPlaceHolder: 'Tapez @ pour chercher une mention',
  suggestions: 'Suggestions',
  tooLong: '[count] de trop',
  deselected: 'Tous les réseaux dont la limite de caractères est dépassée seront désélectionnés.',
  advisorNotesPlaceholder: 'Notes sur ce contenu…',
  loadMsgPlaceHolder: 'Ajoutez votre lien',
  complianceNotesSubtitle: 'Numéro de conformité (facultatif)',
  complianceNotesPlaceHolder: 'Ajoutez un numéro de conformité',
  complianceNotesTooltip: 'Vous pouvez ajouter l’identifiant d’un contenu approuvé. Il sera joint à la demande d’examen de conformité (40 caractères maximum).',
  schedule: 'Planifier',
  submit: 'Envoyer',
  typeLink: 'Entrez votre lien',
  chooseImage: 'Ajouter des images à partir de votre appareil',
  chooseVideo: 'une vidéo',
  choosePdf: 'un PDF',
  options: 'Options',
  getStarted: 'Aidez-moi à commencer',
  getStartedAdmin: 'Choix de commentaires',
  noCommentAvailable: 'Aucun commentaire disponible',
  clear: 'Effacer',
  close: 'Fermer',
  individualCmt: 'Commentaire individuel',
  shareToPublisher: 'Partagé avec le propriétaire du compte',
  shareToPublishers: 'Partagé avec les propriétaires de compte',
  emailDisclaimer: 'Un courriel contenant l’article et le commentaire ci-dessous s’ouvrira dans votre application de courriel.',
  clickToRead: 'Cliquez pour lire',
  igWarning: 'Instagram ne prend pas en charge les articles, les GIF, les PDF ni les fichiers vidéo .MOV pour le moment. Ce contenu ne sera pas partagé sur Instagram.',
  mandatoryHashtagsTooltips: 'Ces mots-clics sont exigés par votre entreprise et doivent figurer dans le commentaire. Séparez-les par des espaces.',
  mandatoryHashtags: 'Mots-clics obligatoires',
  meetsCriteria: 'Assurez-vous que la vidéo respecte les critères du réseau social.',
  iconInformation: 'Les mentions ne s’affichent sous forme de liens que sur LinkedIn',
  linkedInText: 'Résultats de LinkedIn',
  createPost: 'Créer une publication',
  link: 'Lien',
  connectAccount: 'Connecter un autre compte',
  mentioned: 'Mentions : ',
  noChoices: 'Nous n’avons pu générer aucun commentaire à partir de ce lien.',
  shareAgainError: 'Une erreur est déjà survenue lors de la publication de ce partage sur [network], et elle pourrait se reproduire. Voulez-vous planifier cette publication de nouveau ?',
  compliancePreCheck: 'Prévérification de la conformité',
  compliancePreCheckTooltip: 'Vérifiez que votre commentaire respecte les politiques de conformité de votre organisation avant de l’envoyer.',
  preCheckApprove: 'Votre commentaire a passé la prévérification de la conformité.',
  preCheckUnapprove: 'La publication pourrait ne pas être conforme. Si vous l’envoyez sans la modifier, elle fera l’objet d’un examen manuel.',
  preCheckReject: 'La publication n’est pas conforme. Consultez les infractions ci-dessous et corrigez-la avant de l’envoyer.',
  preCheckDefault: 'La prévérification n’a pas pu être effectuée. Réessayez, ou envoyez votre publication sans prévérifier sa conformité.',
  preCheckPolicyMatch: 'Correspondances avec la politique',
  preCheckPolicyViolation: 'Infractions à la politique',
  seeMore: 'Voir plus',
  seeLess: 'Voir moins',
  smsDisclaimer: {
    device: 'Un texto contenant l’article et le commentaire ci-dessous s’ouvrira dans votre application de textos.',
    celltrustMissing: "Celltrust is not installed. Please click <span class='link' data-action='installSecureSms'>here</span> to install the app.",
  },
}

/**
 * One character over the limit has its own sentence because the noun changes: 1 takes "caractère",
 * while 12 put in place of [count] gives "12 caractères". Callers have to choose between the two
 * by the number. No English type is attached, so the compiler does not report a key missing here.
 * The 48 hours promised for Facebook is fixed wording and does not count down.
 */
export const networkToggles = {
  closePlugin: 'Veuillez fermer le module et vous connecter à vos réseaux sociaux depuis l’application',
  facebookOffTitle: 'Facebook est indisponible pour le moment',
  facebookOff:
    'L’accès à Facebook devrait être rétabli d’ici 48 heures. Le partage sur Facebook est suspendu ; les publications planifiées seront replanifiées une fois l’accès rétabli.',
  tooLongByOne:
    'Votre commentaire dépasse la limite de ce réseau social. Raccourcissez-le de 1 caractère pour choisir ce réseau.',
  tooLongByMany:
    'Votre commentaire dépasse la limite de ce réseau social. Raccourcissez-le de [count] caractères pour choisir ce réseau.',
  willBeDeselected: 'Les réseaux dont la limite est dépassée seront désélectionnés.',
}

/**
 * Labels for the settings of a generated comment: its length, whether it gets hashtags, and its
 * tone. The abbreviated keys, such as med, enthus and prof, are dictated by the English type and
 * cannot be tidied here alone. chooseLength promises that the result respects the character limits
 * of the chosen networks, so it holds only while the generator does so. replaceComment warns of a
 * loss: the text already written is overwritten.
 */
export const shareToolsAIComments: typeof en.shareToolsAIComments = {
  generateComment: 'Générer un commentaire',
  generate: 'Générer',
  regenerate: 'Générer de nouveau',
  savePref: 'Enregistrer ces préférences pour la prochaine fois',
  long: 'Long',
  med: 'Moyen',
  short: 'Court',
  chooseLength: 'Choisissez la longueur de ce commentaire. Elle respectera la limite de caractères des réseaux choisis',
  length: 'Longueur',
  yes: 'Oui',
  no: 'Non',
  addHashtags: 'Ajoutez des mots-clics à ce commentaire',
  hashtagUse: 'Mots-clics',
  enthus: 'Enthousiaste',
  funny: 'Drôle',
  serious: 'Sérieux',
  prof: 'Professionnel',
  setTone: 'Choisissez le ton de votre commentaire',
  personality: 'Personnalité',
  aiPowered: 'Kestrin utilise l’IA. Veuillez l’utiliser avec prudence.',
  select: 'Sélectionner',
  unselect: 'Désélectionner',
  replaceComment: 'Ceci remplacera le commentaire actuel',
  changePref: 'Modifier les préférences',
}

/**
 * The pieces build one report: a header, a body ending in a space so that a name can follow, a
 * list of reasons, and a footer saying where to correct them. errorBody has no full stop of its
 * own because the name comes last. noAnswer differs from the other reasons: it says only that the
 * connection dropped before the reply, so the outcome is unknown and the wording must not claim
 * that nothing was shared.
 */
export const errorShareToAll: typeof en.errorShareToAll = {
  errorHeader: 'Erreur lors de la recommandation à vos propriétaires de compte',
  errorBody: 'Un problème est survenu lors de la recommandation de cet article à ',
  errorFooter: 'Ouvrez la vue de délégué de ces propriétaires de compte et corrigez les problèmes dans leurs recommandations.',
  errors: 'Erreurs :',
  alreadyShared: 'Cet article a déjà été partagé.',
  noAccounts: 'Aucun compte ne vous permet de partager du contenu',
  noAnswer: 'La connexion a été perdue avant la réponse.',
}

/**
 * The spread contributes processing, notComp and pendingApproval. The last of these, "Profil en
 * attente", speaks of a profile, whereas pending below is a bare "En attente"; merging the two
 * would lose that distinction. No key is repeated, so nothing from cards.ts is replaced here.
 */
export const schedule: typeof en.schedule = {
  ...inCards.schedule,
  compFilters: 'Filtres de conformité',
  approved: 'Approuvé',
  pending: 'En attente',
  allPosts: 'Toutes les publications',
  changeFilters: 'Aucune publication ne correspond à vos filtres. Essayez de les modifier.',
}

/**
 * Texts for empty lists, each also explaining what would fill the list. noneShared speaks of the
 * selected period only, so it remains true for someone who shared earlier. noDrafts quotes a
 * button label, which has to be reworded here whenever that button is. Without an English
 * annotation, a key dropped from this object is not reported at this point.
 */
export const sharesScreen = {
  findArticles: 'Trouver des articles à partager',
  noneScheduled: 'Rien n’est planifié. Ce que vous partagez depuis l’accueil attend ici jusqu’à sa publication.',
  noneRecommended: 'Rien ne vous est recommandé pour le moment. Les suggestions de vos délégués apparaissent ici.',
  noneShared: 'Rien n’a été publié pendant cette période. Vos partages montrent ici leurs résultats.',
  noDrafts: 'Aucun brouillon. « Enregistrer le brouillon » garde ici ce que vous avez commencé.',
}

/**
 * The labels separate channels that are easily confused: deviceEmail and deviceSMS name the
 * device's own applications, while inAppSMS names texting from within the product. Keep them
 * distinct when rewording.
 */
export const directives: typeof en.directives = {
  notPosted: 'Non publié',
  emailShare: 'Partage par courriel',
  directSharing: 'Partage direct',
  deviceEmail: 'Courriel de l’appareil',
  deviceSMS: 'Texto de l’appareil',
  inAppSMS: 'SMS Amplisto',
  sURL: 'URL courte',
}

export const emailSMS: typeof en.emailSMS = {
  read: 'Lu',
  clicked: 'Cliqué',
}

/**
 * Kept as one constant because compose uses it twice, alone as videoTooltip and inside
 * videoDurationMsg. It must stay above compose: a const read before its declaration has run throws
 * as the module loads. The blank lines come from newline characters, which ordinary HTML collapses
 * unless the style preserves them. Limits differ by network: a 150-second video exceeds only the
 * 140 seconds of X, and an upright 9:16 picture (0.56) is too narrow for Instagram, which stops at
 * 4:5 (0.8). The same limits recur in videoDurationErr and videoFileSizeErr, which need editing
 * separately.
 */
const videoRules = 'Les vidéos doivent être au format .mp4 ou .m4v et durer au moins 3 secondes.\n\nInstagram : jusqu’à 10 minutes et 100 Mo, largeur maximale de 1920 pixels, format d’image entre 16:9 et 4:5.\n\nX (Twitter) : jusqu’à 2 minutes 20 secondes et 512 Mo, format d’image entre 16:9 et 9:16.\n\nAutres réseaux : jusqu’à 10 minutes et 650 Mo, format d’image entre 16:9 et 9:16.'

/**
 * The file errors come in variants because the accepted types vary: each key's prefix tells which
 * of image, PDF and video may be added, and the text must list just those. Slots have two styles:
 * [LINK] and [COMMENT] are bracketed, whereas NETWORK in videoUploadError is a bare capitalised
 * word that must remain as it is. The urlNotEmpty messages and pdfLinkErr end in a question, so
 * agreeing means removing the link. In pdfVirusErr, msg reports a file that failed the scan,
 * msg_alt one that could not be scanned.
 */
export const compose: typeof en.compose = {
  ...inCards.compose,
  title: 'Rédiger',
  draftTitle: 'Brouillon',
  engageTitle: 'Partager',
  btnReset: 'Réinitialiser',
  composeAnother: 'Rédiger une autre publication',
  consentTitle: 'Conditions de consentement pour les photos',
  consent: 'Je confirme que : <br> <br>(1) j’ai reçu le consentement écrit, pour publier la photo, de : chaque personne qui figure sur la photo ; et la personne qui a pris la photo (si ce n’est pas moi) <br>et/ou la ou les personnes qui détiennent les droits d’auteur ou de publication de la photo ; et <br> <br>(2) je conserverai la preuve de ces consentements et je pourrai la présenter, sur demande, à mon équipe de direction ou de supervision. <br/> <br /> N’oubliez pas de tenir compte des risques pour l’éthique, la réputation et la vie privée avant d’ajouter une image à une publication sur les réseaux sociaux.',
  btnOk: 'Accepter et continuer',
  btnCancel: 'Annuler',
  imgTooltip: 'Les images doivent être au format .jpg ou .png et faire moins de 5 Mo. Un GIF doit faire moins de 5 Mo. Vous pouvez ajouter jusqu’à 4 images ou 1 GIF.',
  invalidGifSize: 'Le GIF dépasse la limite de 5 Mo',
  videoTooltip: videoRules,
  pdfTooltip: 'Le PDF doit être au format .pdf et faire moins de 8 Mo. Vous ne pouvez ajouter qu’un seul PDF.',
  imgFileTypeErr: 'Les images doivent être au format .jpg, .png ou .gif',
  pdfFileTypeErr: 'Le fichier doit être au format .pdf',
  pdfMultiImgErr: 'Vous ne pouvez ajouter qu’une seule image, au format .jpg ou .png.',
  pdfImgFileTypeErr: 'Les fichiers doivent être au format .jpg, .png, .gif ou .pdf',
  vidFileTypeErr: 'Les fichiers doivent être au format .jpg, .png, .gif, .mp4 ou .m4v',
  pdfImgVidFileTypeErr: 'Les fichiers doivent être au format .jpg, .png, .gif, .pdf, .mp4 ou .m4v',
  pdfMultipleFormatErr: 'Veuillez sélectionner 1 PDF',
  imgMultipleFormatErr: 'Veuillez sélectionner de 1 à 4 images ou 1 GIF',
  imgPdfMultipleFormatErr: 'Veuillez sélectionner de 1 à 4 images, 1 GIF ou 1 PDF',
  imgVidMultipleFormatErr: 'Veuillez sélectionner de 1 à 4 images, 1 GIF ou 1 vidéo.',
  imgPdfVidMultipleFormatErr: 'Veuillez sélectionner de 1 à 4 images, 1 GIF, 1 PDF ou 1 vidéo',
  multipleGifErr: 'Vous ne pouvez pas sélectionner plus d’un GIF',
  multipleVideoErr: 'Vous ne pouvez pas sélectionner plus d’une vidéo',
  multiplePdfErr: 'Vous ne pouvez pas sélectionner plus d’un fichier .pdf',
  videoFileSizeErr: 'La vidéo dépasse la limite de 650 Mo',
  pdfFileSizeErr: 'Le PDF dépasse la limite de 8 Mo',
  pdfLinkErr: 'Un partage ne peut pas contenir à la fois un PDF et un lien. Voulez-vous retirer le lien ?',
  pdfImageExtract: 'Lorsque vous ajoutez un PDF, une vignette est créée à partir de la première page du document',
  videoDurationErr: 'La vidéo dépasse la durée maximale de 2 min 20 s (X (Twitter)) et de 10 min (LI/IG).',
  urlNotEmptyErrVid: 'Un partage ne peut pas contenir à la fois une vidéo et un lien. Voulez-vous retirer le lien ?',
  urlNotEmptyErrGif: 'Un partage ne peut pas contenir à la fois un GIF et un lien. Voulez-vous retirer le lien ?',
  removeArtLinkTitle: 'Retirer le lien de l’article',
  resizingTitle: 'Redimensionnement de l’image',
  resinzingMsg: 'Cette image ne respecte pas les exigences d’Instagram. Elle sera redimensionnée automatiquement.',
  resinzingMsgLi: 'Cette image ne respecte pas les exigences de LinkedIn. Elle sera redimensionnée automatiquement.',
  videoDurationTitle: 'Exigences pour les vidéos',
  videoDurationMsg: `Vérifiez que votre vidéo respecte ces exigences.\n\n${videoRules}`,
  multiImagesTitle: 'Plusieurs images',
  noImgorVidMsg: 'Veuillez ajouter une image ou une vidéo pour partager ce contenu sur Instagram.',
  understand: 'Je comprends',
  duplicatedContent: 'Contenu en double',
  duplicateShareMsgLink: 'Attention ! Un autre contenu avec le même lien [LINK] est déjà planifié à la date et à l’heure que vous avez choisies. Vous pouvez consulter votre contenu planifié sur la page « Calendrier ».',
  duplicateShareMsgVideo: 'Attention ! Un autre contenu avec la même vidéo est déjà planifié à la date et à l’heure que vous avez choisies. Vous pouvez consulter votre contenu planifié sur la page « Calendrier ».',
  duplicateShareMsgImage: 'Attention ! Un autre contenu avec la même image est déjà planifié à la date et à l’heure que vous avez choisies. Vous pouvez consulter votre contenu planifié sur la page « Calendrier ».',
  duplicateShareMsgComment: 'Attention ! Un autre contenu avec le même commentaire [COMMENT] est déjà planifié à la date et à l’heure que vous avez choisies. Vous pouvez consulter votre contenu planifié sur la page « Calendrier ».',
  goToDrafts: 'Voir les brouillons',
  pdfVirusErr: {
    title: 'Échec de l’analyse de sécurité',
    msg: 'Le PDF fourni a échoué à l’analyse de sécurité pendant sa planification.\nVérifiez que le fichier PDF ne présente aucun autre problème, puis réessayez plus tard',
    msg_alt: 'Le PDF fourni n’a pas pu être analysé pendant sa planification. Réessayez plus tard.',
  },
  videoUploadError: {
    durationError: {
      msg1: 'La durée de la vidéo ne respecte pas les limites de NETWORK.',
    },
    aspectRatioError: {
      msg1: 'Le format d’image de la vidéo ne respecte pas les limites de NETWORK.',
    },
    dimensionsError: {
      msg1: 'La largeur de la vidéo dépasse le maximum permis par NETWORK.',
    },
  },
}

export const multiNetworkCommentEditModal: typeof en.multiNetworkCommentEditModal = {
  msg: 'Cliquez sur OK pour ouvrir la page Calendrier et modifier chaque partage.',
}

/**
 * averageView and averageTime are two lines of a single label, so they read properly only together
 * and in that order. The mm:ss hint tells how to read the figure: 95 seconds appears as 01:35. The
 * two noData texts also follow one another, the first stating the fact and the second when it will
 * change.
 */
export const pdfPreviewModal: typeof en.pdfPreviewModal = {
  title: 'Statistiques avancées',
  noDataBody: 'Il n’y a aucune donnée à afficher pour le moment.',
  noDataBody2: 'Cette section sera mise à jour lorsque ce contenu aura suscité plus d’interactions.',
  analyticsTab: 'STATISTIQUES',
  contentTab: 'CONTENU',
  averageView: 'Durée moyenne',
  averageTime: 'de consultation (mm:ss)',
  pageMetrics: 'Statistiques par page',
  page: 'Page',
  views: 'Vues',
}

/**
 * pageOf takes two values: page 3 of a 12-page document reads "Page 3 sur 12". The failure texts
 * separate a damaged file from one protected by a password, because the reader can act on the
 * second by obtaining an unlocked copy.
 */
export const documentViewer: typeof en.documentViewer = {
  pages: 'Pages',
  pageOf: 'Page [number] sur [count]',
  zoomIn: 'Agrandir',
  zoomOut: 'Réduire',
  broken: 'Ce document ne peut pas être affiché : son fichier est endommagé.',
  locked: 'Ce document ne peut pas être affiché : il est protégé par un mot de passe.',
}

export const productModal: typeof en.productModal = {
  btnSubscribe: 'S’abonner',
}
