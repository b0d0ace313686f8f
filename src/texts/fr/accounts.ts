/*
 * Provides the French wording for connected networks, delegation, compliance notices and account
 * setup. The English module is imported for its types alone, so that import vanishes when compiled
 * and loads no English text; typeof then makes the compiler report a missing or misspelled key.
 * ownerBefore has no such annotation, and its type comes from its own literal. Tokens such as
 * [Network] keep their English spelling, because fillText finds them by exact match: a translated
 * token would stay visible in the sentence. Words are translated, while keys, tokens, tags and
 * edge spaces have to stay usable by the same callers.
 */
import type * as en from '../en/accounts'
import * as inCards from './cards'

/**
 * removeProfileTitle1 ends in a space because the title is made of parts, and the text that
 * follows would otherwise stick to the word "profil". The twitterMulti texts cover removal by
 * selection, where noTwitterSelectedError answers a confirmation with nothing selected.
 */
export const removeProfileModal: typeof en.removeProfileModal = {
  removeProfileTitle1: 'Supprimer le profil ',
  removeProfileTitle2: '',
  removeMsg: 'Voulez-vous vraiment retirer le profil suivant et les pages qui y sont rattachées ?',
  removeBtn: 'Retirer',
  twitterMultiRemoveTitle: 'Retirer des profils X (Twitter)',
  twitterMultiRemoveMsg: 'Sélectionnez les profils que vous souhaitez retirer :',
  noTwitterSelectedError: 'Sélectionnez au moins un profil X (Twitter)',
}

/**
 * Several help texts quote a button, so a new label must be changed in both places: « Actualiser
 * la connexion » is refreshConnection, and « Reconnecter Facebook » is removeReaddFbButton. With
 * [Network] as LinkedIn and [Days] as 5, socialTokenErrorTitleDays gives "L’autorisation de
 * LinkedIn expire dans 5 jour(s)"; the "(s)" spares a separate singular. The networkDisconnect
 * delegate texts have no full stop, since networkDisconnectSuperDelegate can continue them with ",
 * ou". tooltipC7 separates its steps with newline characters, not br tags, so its display must
 * preserve line breaks. The 90 and 365 days in the tooltips are fixed words, unlike [TokenDays].
 */
export const social: typeof en.social = {
  socialNetworks: 'Réseaux sociaux',
  sharingDefaults: 'Partage par défaut',
  professionalArticles: 'Articles professionnels',
  personalArticles: 'Articles personnels',
  switch: 'Changer',
  verifycompliance: 'vérifier la conformité',
  signinLI: 'Se connecter avec LinkedIn',
  signinTW: 'Se connecter avec X (Twitter)',
  update: 'Mettre à jour',
  refreshLocation: 'Actualiser le lieu',
  locationFormatTitleError: 'Vérifiez le format du lieu',
  locationFormatBodyError: 'Le lieu doit être enregistré sous cette forme précise : Ville, État, Pays',
  addTW: 'Ajouter un compte X (Twitter)',
  signinFB: 'Se connecter avec Facebook',
  addInstagram: 'Ajouter un compte Instagram',
  connectInstagram: 'Connectez votre compte Instagram à Facebook, puis cliquez sur « Actualiser » ci-dessus.',
  signinBrevano: 'Se connecter avec Brevano',
  postVisibility: 'Définir la visibilité des publications',
  cPages: 'Pages',
  refreshPages: 'Actualiser les pages',
  locationFormat: 'Ville, État, Pays',
  webNetworks: 'Réseaux Web',
  updateEmail: 'Mettre à jour l’adresse courriel',
  upgradeEnterprise: 'Passer à un compte d’entreprise',
  btnUpgrade: 'Mettre à niveau',
  addPersonalFB: 'Ajouter votre profil Facebook personnel',
  shareHeader: 'J’ai pensé que cet article pourrait vous intéresser',
  removeLI: 'Retirer LinkedIn',
  removeTW: 'Retirer X (Twitter)',
  removeFB: 'Retirer Facebook',
  removeBrevano: 'Retirer Brevano',
  linkedinProDefault: 'LinkedIn par défaut, articles professionnels',
  linkedinPersonalDefault: 'LinkedIn par défaut, articles personnels',
  twitterPersonalDefault: 'X (Twitter) par défaut, articles personnels',
  LICompanyProDefault: 'Page d’entreprise LinkedIn par défaut, articles professionnels',
  LICompanyPersonalDefault: 'Page d’entreprise LinkedIn par défaut, articles personnels',
  FBPageProDefault: 'Page Facebook par défaut, articles professionnels',
  FBPagePersonalDefault: 'Page Facebook par défaut, articles personnels',
  webshareProDefault: 'Partage Web par défaut, articles professionnels',
  websharePersonalDefault: 'Partage Web par défaut, articles personnels',
  linkedIn: 'LinkedIn',
  facebook: 'Facebook',
  twitter: 'X (Twitter)',
  instagram: 'Instagram',
  extraNetworks: 'Sites Web',
  extra: 'Autres',
  networks: 'Réseaux',
  tooltipC1: 'Votre organisation et les renseignements de votre profil. Votre photo provient de votre compte Facebook ou LinkedIn connecté. L’adresse courriel est celle de votre compte Brevano Amplisto ; elle peut différer de celle que vous utilisez pour vous connecter à vos réseaux sociaux.',
  tooltipC2: 'X (Twitter) vous demande d’autoriser de nouveau votre compte tous les 90 jours. Actualisez la connexion pour continuer à publier.',
  tooltipCFI: 'Vous partagez sur les pages Facebook et les comptes Instagram que vous gérez. Actualisez la connexion pour les mettre à jour.',
  tooltipC2L: 'LinkedIn vous demande d’autoriser de nouveau votre compte tous les 365 jours. Actualisez la connexion pour continuer à publier et mettre à jour vos pages d’entreprise.',
  tooltipC3: 'Choisissez les articles à partager par défaut sur X (Twitter) : professionnels, personnels ou les deux.',
  tooltipC4: 'Choisissez les articles à partager par défaut sur vos pages : professionnels, personnels ou les deux.',
  tooltipC5: 'Les articles que vous partagez peuvent aussi paraître sur vos propres sites Web. Choisissez ceux qui vont par défaut sur chaque site.',
  tooltipC6: 'Connectez votre compte social pour partager du contenu sur ce réseau avec [AppTitle].',
  tooltipC7: 'Étapes pour connecter Instagram à Facebook\n\n1.   Ouvrez l’application Instagram et allez à votre profil.\n2.   Assurez-vous d’utiliser un compte professionnel. Vous pouvez en changer dans les paramètres.\n3.   Revenez à votre profil et touchez « Modifier le profil ».\n4.   Sous « Informations professionnelles publiques », touchez « Page ».\n5.   Sélectionnez la page Facebook que vous souhaitez connecter, ou créez-en une.\n6.   Suivez les étapes à l’écran pour confirmer la connexion.\n7.   Revenez aux « Paramètres du compte » d’Amplisto et cliquez sur « Actualiser » dans la section Facebook/Instagram.\n8.   Votre compte Instagram est maintenant connecté à Amplisto.',
  brevanoTooltip: 'Consultez le contenu d’entreprise sélectionné par Brevano dans le flux Brevano. Connectez votre compte Brevano pour y avoir accès.',
  logout: 'Se déconnecter',
  refreshConnection: 'Actualiser la connexion',
  stopPublishing: 'Ne plus publier sur [Network]',
  removeCampaign: 'Retirer [Network] des abonnements',
  your: 'Votre',
  socialTokenErrorTitle: 'L’autorisation de [Network] a expiré',
  socialTokenErrorTitleDays: 'L’autorisation de [Network] expire dans [Days] jour(s)',
  socialTokenErrorBody: 'Cliquez sur « Actualiser la connexion » pour continuer à publier sur [Network].',
  socialTokenErrorBodyCampaign: 'Cliquez sur « Actualiser la connexion » pour continuer à publier vos abonnements à des flux sur [Network].',
  socialTokenErrorHelp: 'Par mesure de sécurité, les réseaux sociaux exigent que vous autorisiez de nouveau la publication sur [Network] tous les [TokenDays] jours.',
  networkDisconnectedDelegate: '[Publisher] : le compte [Network] a expiré. Rappelez à cette personne d’actualiser sa connexion',
  networkDisconnectDelegateSoon: '[Publisher] : le compte [Network] expire dans [Days] jour(s) et fait partie des réseaux par défaut. Rappelez à cette personne d’actualiser sa connexion',
  networkDisconnectSuperDelegate: ', ou cliquez ci-dessous pour actualiser en leur nom.',
  fbPermError: 'Nous avons détecté un problème qui empêchera la connexion de vos pages Facebook. Cliquez sur « Actualiser » pour autoriser de nouveau la connexion, assurez-vous qu’au moins une page est sélectionnée et accordez toutes les autorisations demandées.',
  fbPermErrorAfterRefresh: 'Nous détectons toujours un problème qui empêchera la connexion de vos pages Facebook. Retirez et reconnectez votre compte Facebook, assurez-vous qu’au moins une page est sélectionnée et accordez toutes les autorisations demandées.',
  removeReaddFbTitle: 'Erreur d’autorisations Facebook',
  removeReaddFbMessage: 'Nous détectons toujours un problème qui empêchera la connexion de vos pages Facebook. Cliquez sur le bouton « Reconnecter Facebook » ci-dessous pour retirer et reconnecter votre compte Facebook, assurez-vous qu’au moins une page est sélectionnée et accordez toutes les autorisations demandées.',
  removeReaddFbButton: 'Reconnecter Facebook',
  manageProfile: 'Gérer le profil',
  manageProfiles: 'Gérer les profils',
  manageComplianceProfiles: 'Gérer les profils de conformité',
  shareByEmailSubject: 'J’ai pensé que ceci pourrait vous intéresser',
  selectYourNetworks: 'Sélectionnez vos réseaux',
  managePage: 'Gérer la page',
  selectCompanyPageTitle: 'Sélectionnez des pages d’entreprise',
  selectCompanyPageMsg: 'Sélectionnez les pages d’entreprise LinkedIn que vous souhaitez connecter à ',
  tooltipC2FI: 'Facebook vous demande d’autoriser de nouveau votre compte tous les 90 jours. Actualisez la connexion pour continuer à publier sur vos pages.',
  upgradeMsg: 'La mise à niveau vers un compte d’entreprise n’est possible qu’avec un compte de société.',
  lastLogin: 'Vous vous connectez avec ce réseau. Connectez-en un autre avant de le retirer.',
  accountConnected: 'Le compte a été connecté.',
  notConnected: 'Ce réseau n’est pas connecté.',
  expired: 'Connexion expirée',
  enterprise: 'Entreprise',
  expert: 'Expert',
  icon: 'Icône',
}

/**
 * The spread copies the keys that the French cards already define, so their wording is kept in one
 * place and both uses stay the same. It comes first, which means that a key repeated below would
 * override the shared text. pendingEmpty and acceptedEmpty stand in for lists without entries.
 * permissions ends in a colon and a space because the granted rights follow on the same line.
 */
export const advisorView: typeof en.advisorView = {
  ...inCards.advisorView,
  add: 'Ajouter un délégué',
  pendingEmpty: 'Vous n’avez aucun délégué en attente',
  pendingAcceptance: 'En attente d’acceptation',
  pendingTitle: 'Délégués en attente',
  acceptedTitle: 'Délégués acceptés',
  acceptedEmpty: 'Vous n’avez aucun délégué accepté. Pour qu’un délégué figure ici, votre demande de délégation doit être approuvée par votre administrateur et acceptée par le délégué',
  edit: 'Modifier',
  permissions: 'Autorisations : ',
  resend: 'Renvoyer',
  await: 'En attente d’approbation',
  awaitTooltip: 'L’équipe d’administration du programme examine cette demande',
}

/**
 * "Prénom" is the given name and "Nom" the family name, so the two name labels must not be
 * exchanged. delegationRights ends in a colon because the choices come after it.
 */
export const addDelegate: typeof en.addDelegate = {
  title: 'Renseignements sur le délégué',
  emailHelpText: 'Courriel du délégué',
  fNameHelpText: 'Prénom du délégué',
  lNameHelpText: 'Nom du délégué',
  delegationRights: 'Sélectionnez les droits de délégation :',
  submit: 'Ajouter',
}

/**
 * The submit text matches delegationAria.updatePermissions word for word. Keeping them equal lets
 * the visible label and the spoken one agree.
 */
export const updateDelegate: typeof en.updateDelegate = {
  title: 'Mettre à jour les autorisations du délégué',
  submit: 'Mettre à jour les autorisations',
}

/**
 * Here the user is the delegate, and the account belongs to someone else. view leads back to the
 * user's own account, and empty is shown when there is nobody to act for. superPublisherTooltip
 * explains the effect of direct scheduling: delegates can plan content without the owner's
 * approval.
 */
export const delegateView: typeof en.delegateView = {
  view: 'Passer à mon compte',
  accept: 'Accepter',
  bypassApproval: 'Planification directe',
  content: 'Voir le contenu',
  empty: 'Vous ne pouvez encore agir pour personne.',
  superPublisherTooltip: 'Cette personne permet à ses délégués de planifier du contenu à leur gré. Son approbation n’est pas requise.',
}

/**
 * Labels for assistive technology, which reads a control without the layout around it. Each action
 * therefore names its object, as in "Retirer ce délégué", where a bare "Retirer" would leave open
 * who is removed. granted and notGranted put into words a state that may be visible only as a
 * symbol, so they have to remain clear opposites.
 */
export const delegationAria: typeof en.delegationAria = {
  editProfile: 'Modifier le profil',
  delegateHeader: 'Délégués',
  advisorHeader: 'Propriétaires de compte',
  granted: 'Autorisation accordée',
  notGranted: 'Autorisation non accordée',
  removeDelegate: 'Retirer ce délégué',
  cancelAddDelegate: 'Annuler la saisie',
  addDelegate: 'Ajouter un délégué',
  updatePermissions: 'Mettre à jour les autorisations',
  viewPersonalAccount: 'Voir votre compte personnel',
  approveAdvisor: 'Approuver ce propriétaire de compte',
  cancelAdvisor: 'Refuser ce propriétaire de compte',
  delegateForAdvisor: 'Agir comme délégué de ce propriétaire de compte',
  removeAdvisor: 'Retirer ce propriétaire de compte',
}

/**
 * schedule and scheduleLabel describe one action at two lengths: the short text fits a button, and
 * the long one adds that it applies to all recommended articles. A change in what the action
 * covers has to reach both.
 */
export const delegationButtons: typeof en.delegationButtons = {
  notify: 'Aviser',
  schedule: 'Tout planifier',
  scheduleLabel: 'Planifier tous les articles recommandés',
}

/**
 * The question concerns the user's own temporary role as a delegate: confirming ends that role and
 * leaves the owner's account itself in place.
 */
export const delegationPopup: typeof en.delegationPopup = {
  title: 'Retrait du propriétaire de compte temporaire',
  msg: 'Confirmez que vous souhaitez retirer votre compte de délégué temporaire de ce propriétaire de compte.',
}

/**
 * [firstname lastname] is one token with a space inside, so the key given to fillText must be that
 * whole string, brackets included; two separate name tokens would match nothing. The
 * cancelDelegateReqBody parts have no edge spaces, so the caller must put one on each side of the
 * name. The removingOwner parts carry theirs: body1, a name and body2 join directly into "En
 * retirant N comme le propriétaire du compte". emailNotAllowed ends in a colon because the
 * permitted domains follow. The nested objects are checked against the English type as deeply as
 * the outer one.
 */
export const delegationCtrl: typeof en.delegationCtrl = {
  delegation: 'Délégation',
  alreadyLoaded: 'Ce compte est déjà ouvert',
  invalidEmail: 'L’adresse courriel n’est pas valide.',
  fillOutFirstName: 'Le prénom est obligatoire.',
  fillOutLastName: 'Le nom est obligatoire.',
  alreadyRequested: 'Ce délégué a déjà été demandé.',
  hasOwnDelegateHeading: 'Nous ne pouvons pas traiter votre demande de délégué',
  hasOwnDelegate: 'Le délégué demandé utilise déjà [title] et a ses propres délégués. Demandez à [firstname lastname] de retirer tous ses délégués avant de soumettre une nouvelle demande.',
  belongsToOtherClient: 'Ce délégué appartient à une autre organisation.',
  belongsToSelf: 'Vous ne pouvez pas être votre propre délégué.',
  emailNotAllowed: 'L’adresse courriel saisie n’est pas permise pour la délégation. Demandez un délégué dont l’adresse utilise l’un des domaines suivants :',
  error: 'Désolé, une erreur s’est produite lors de la demande de ce délégué, réessayez plus tard.',
  delegateMustApprove: 'Le délégué doit approuver cette demande avant d’être ajouté.',
  adminMustApprove: 'L’administrateur doit approuver cette demande avant que le délégué soit avisé.',
  sendingReq: 'Envoi de la demande de délégation',
  confirmRemoveDelegate: 'Voulez-vous vraiment retirer ce délégué ?',
  confirmRemoveOwner: 'Voulez-vous vraiment retirer ce propriétaire de compte ?',
  confirmRejection: 'Confirmer le refus',
  pleaseConfirm: 'Confirmez que vous souhaitez refuser cette demande de délégation',
  notInSystem: 'Vous ne pouvez pas demander un délégué qui n’est pas dans le système',
  delegateDeactivated: 'Ce délégué n’a pas accès au système, communiquez avec votre administrateur.',
  delegateSuperPublisher: 'Vous ne pouvez pas demander un délégué qui est lui-même un superpropriétaire de compte, communiquez avec votre administrateur',
  snackbarMsg: 'Remarque : tous les délégués nommés pourront partager directement sur vos réseaux sociaux.',
  cancelDelegateReq: 'Annuler la demande de délégation',
  cancelDelegateReqBody1: 'Votre demande visant à ajouter',
  cancelDelegateReqBody2: 'à vos délégués sera annulée. Voulez-vous continuer ?',
  removingDelegate: {
    title: 'Retirer le délégué',
    body1: 'En retirant ',
    body2: 'de vos délégués, vous mettez fin à son droit de partager du contenu en votre nom. ',
    body3: 'Voulez-vous continuer ?',
  },
  removingOwner: {
    title: 'Retirer le propriétaire de compte',
    body1: 'En retirant ',
    body2: ' comme le propriétaire du compte, vous ne pourrez plus déléguer de contenu pour lui. ',
    body3: 'Voulez-vous continuer ?',
  },
}

/**
 * These texts report how a delegation step ended, after the checks worded in delegationCtrl. Not
 * found, refused and accepted are kept apart for delegates and owners, so a caller has to pick by
 * the role of the person concerned. delegateLostPermission asks for a refresh of the session,
 * since the page may still show an account that the user can no longer act for.
 */
export const delegationMessage: typeof en.delegationMessage = {
  successRemoveDelegate: 'Le délégué a été retiré.',
  successRemoveTempAdvisor: 'Le propriétaire de compte temporaire a été retiré.',
  notActualUid: 'Cette demande n’est pas liée à votre compte.',
  waitForApproval: 'Votre demande a été envoyée et attend une approbation.',
  delegateNotFound: 'Ce délégué est introuvable.',
  successInsertDelegate: 'Le délégué a été ajouté.',
  delegateReject: 'La demande de délégation a été refusée.',
  delegateActivated: 'La demande de délégation a été acceptée.',
  advisorRejected: 'Le propriétaire de compte a été refusé.',
  advisorNotFound: 'Ce propriétaire de compte est introuvable.',
  delegateLostPermission: 'Vous n’avez plus l’autorisation d’agir comme délégué de ce propriétaire de compte. Actualisez votre session.',
}

/**
 * msg3, msg5 and ownersProfiles list accounts in place of [ExpiredAccounts] and contain br tags,
 * so they need HTML rendering. They differ in the case: msg3 is for a share with a planned time
 * and promises a later slot, msg5 tells users to refresh their own profiles, and ownersProfiles
 * addresses someone acting for [owner]. That token occurs twice, so fillText must run in its
 * default 'every' mode; with 'first' the second sentence would still show "[owner]". msg4 quotes
 * the status « En attente… », which must match the label shown on the post.
 */
export const errorModalCompliantAccount: typeof en.errorModalCompliantAccount = {
  title: 'Problème de conformité',
  profileTitle: 'Attention : profils en attente ou expirés',
  msg1: 'Nous ne pouvons pas publier sur le réseau social choisi. Consultez vos réseaux sociaux connectés et réglez tout problème de conformité.',
  msg2: 'Si vous avez besoin d’aide, communiquez avec l’administrateur de votre programme.',
  msg3: 'Notez que vos profils sociaux des comptes suivants sont en attente ou expirés :<br/><br/>[ExpiredAccounts]<br/><br/>Ce partage ne sera pas publié tant que ces profils n’auront pas été approuvés. S’ils le sont après l’heure prévue du partage, le système le replanifiera à un moment ultérieur.',
  msg4: 'Patientez pendant que le système vérifie votre publication. Elle restera « En attente… » jusqu’à la fin de la vérification.',
  msg5: 'Vos profils sociaux des comptes suivants sont en attente ou expirés :<br/><br/>[ExpiredAccounts]<br/><br/>Ce contenu ne sera pas publié tant que ces profils n’auront pas été approuvés.<br/><br/>Vous pouvez actualiser vous-même le statut de vos profils dans les paramètres du compte.',
  ownersProfiles: 'Les profils sociaux de [owner] des comptes suivants sont en attente ou expirés :<br/><br/>[ExpiredAccounts]<br/><br/>Ce contenu ne sera pas publié tant que ces profils n’auront pas été approuvés.<br/><br/>[owner] peut en actualiser le statut dans les paramètres du compte.',
  btnOk: 'OK',
  btnDismiss: 'Fermer',
  btnGoTo: 'Voir les comptes connectés',
}

/**
 * Publishing waits on a choice of audience here, the same setting that social.postVisibility
 * names, so the two should use related words.
 */
export const facebookPublishModal: typeof en.facebookPublishModal = {
  title: 'Encore une étape',
  msg: 'Pour publier sur Facebook, vous devez choisir qui peut voir vos publications.',
  btnLater: 'Plus tard',
}

/**
 * The dialog can be put off: the message says where networks can be connected later, and btnSocial
 * names that same place, the account settings. Both have to change if that page gets another name.
 */
export const networkSigninModal: typeof en.networkSigninModal = {
  title: 'Ajoutez un réseau social',
  msg: 'Vous pouvez connecter d’autres réseaux sociaux dans les paramètres du compte.',
  btnSocial: 'Aller aux paramètres du compte',
  NotRightNowBtn: 'Pas maintenant',
}

/**
 * The message describes what continuing will do, namely remove the terms and fall back to default
 * articles, so it has to be shown before the change is carried out.
 */
export const noNetworkModal: typeof en.noNetworkModal = {
  title: 'Tous les réseaux sociaux ont été désactivés',
  msg: 'Si vous continuez, tous les termes seront retirés et seuls les articles par défaut s’afficheront.',
}

/**
 * The sentence in parentheses is a warning that belongs to the choice: accepting the new analysis
 * discards the user's own changes. Dropping it in a shorter wording would hide that loss.
 */
export const updateTermsModal: typeof en.updateTermsModal = {
  title: 'Réseau ajouté !',
  msg: 'Souhaitez-vous mettre à jour notre analyse de votre marque ? (Les changements que vous avez faits seront annulés.)',
  btnUpdate: 'Mettre à jour',
  btnNoThanks: 'Non merci',
}

export const userNotFoundModal: typeof en.userNotFoundModal = {
  title: 'Notre système n’a pas trouvé les données de votre profil.',
  msg: 'Communiquez avec l’administrateur de votre programme.',
}

/**
 * msgEnt1 and msgEnt2 are two halves of one sentence: the first has no closing mark, and the
 * second starts in lower case with "mais". Neither has a space at the join, so the caller supplies
 * the separation. title and findAccount1 do end in a space, the latter because a contact address
 * comes next. msgEnt2 names the button Suivant, which must keep that label. findAccountSubject and
 * findAccountBody are the prepared subject and text of the message sent to that contact.
 */
export const confirmConsumerModal: typeof en.confirmConsumerModal = {
  title: 'Configurez votre compte ',
  msgUser1: 'Pour commencer, connectez-vous avec le courriel et le code d’accès fournis par votre entreprise',
  btnEnterprise: 'Entreprise',
  title1: 'Compte d’entreprise',
  msgEnt1: 'Votre entreprise détient une licence',
  msgEnt2: 'mais le courriel de votre compte social diffère de celui que votre administrateur a inscrit pour vous. Pour configurer votre compte, cliquez sur Suivant.',
  findAccount1: 'Vous avez déjà un compte, une question ou besoin d’aide pour vous connecter ? Écrivez à ',
  findAccountSubject: 'Trouver mon compte',
  findAccountBody: 'Indiquez votre adresse courriel, votre nom et votre entreprise, s’il y a lieu',
}

/** After the user has loaded the page again while they acted for an account owner. */
export const ownerBefore = {
  title: 'Ceci est votre propre compte',
  body: 'Vous agissiez pour [name] avant l’actualisation de la page.',
  unfinished: 'Vous n’y avez pas terminé : [entries].',
  post: 'une publication',
  text: 'un SMS',
  email: 'un courriel',
  form: 'un formulaire',
  stay: 'Rester ici',
  goOn: 'Continuer pour [name]',
}
