/*
 * Contains the French messages about network connections, compliance checks, account activation
 * and scheduled posts. They are constants grouped by subject and typed after the English sections,
 * except loginDisabled, which is a single string. The combined table in later.ts imports this
 * module as a namespace and spreads its exports, so each export name becomes a key there and
 * renaming one changes that key. These sections are spread last, so they would win over an earlier
 * section of the same name.
 */
import type * as en from '../en/server'

/**
 * The personal-profile message has its own title and a remedy the user can apply, adding a page.
 * The two blocked messages describe a setting of the account, so they send the reader to the
 * programme administrator.
 */
export const serverMessages: typeof en.serverMessages = {
  facebookPersonal: 'Facebook n’accepte plus les publications des applications sur les profils personnels. Pour continuer à partager sur Facebook, ajoutez une page Facebook.',
  facebookPersonalTitle: 'Ajoutez une page Facebook',
  facebookBlocked: 'Le partage sur Facebook est désactivé pour votre compte. Communiquez avec l’administrateur de votre programme pour en savoir plus.',
  twitterBlocked: 'Le partage sur X (Twitter) est désactivé pour votre compte. Communiquez avec l’administrateur de votre programme pour en savoir plus.',
}

export const errorMessageAndroid: typeof en.errorMessageAndroid = {
  noSenderId: 'Impossible d’envoyer des notifications poussées : l’identifiant de l’expéditeur est manquant.',
  noAppKey: 'Impossible d’envoyer des notifications poussées : la clé de l’application est manquante.',
}

/**
 * alertBody ends with a colon and a space because the name of what was read is expected to follow
 * it. Shown alone it would be an unfinished sentence. [AppTitle] in the title is a slot to be
 * replaced.
 */
export const applePushMessages: typeof en.applePushMessages = {
  alertTitle: 'Votre article [AppTitle] a été lu !',
  alertBody: 'Bravo ! Une personne de votre réseau vient de lire : ',
}

/**
 * The last key is quoted because it contains a space, so it can be reached only with bracket
 * notation. It is an identifier, not text: it must match the English type letter for letter, and
 * only its value is translated. noStreamErrorMsg contains line-break tags and needs HTML
 * rendering.
 */
export const articleServiceMessage: typeof en.articleServiceMessage = {
  noStreamError: 'Aucun flux trouvé',
  noStreamErrorMsg: 'Votre compte ne contient encore aucun flux.<br/><br/>Communiquez avec l’administrateur de votre programme pour en savoir plus.',
  unknownError: 'Désolé, un problème est survenu. Réessayez plus tard.',
  submissionError: 'Désolé, votre contenu n’a pas pu être soumis. Réessayez.',
  'ERROR zarOVavaduZOR': 'Désolé, votre contenu n’a pas pu être chargé. Réessayez plus tard.',
}

export const authComMessage: typeof en.authComMessage = {
  socialAccountConnected: 'Ce compte social est déjà connecté à un autre utilisateur.',
  socialAccountConnectedTW: 'Ce compte X (Twitter) est déjà connecté à un autre utilisateur.',
}

export const autoPostMessage: typeof en.autoPostMessage = {
  noStreams: 'Vous n’avez encore aucun abonnement à un flux.',
}

/**
 * Only systemErr asks the reader to try again, since an engine that does not answer may recover.
 * The other entries describe the organisation, the profile type or the account, which a second
 * attempt would not change.
 */
export const complianceMessage: typeof en.complianceMessage = {
  noCompliance: 'Votre organisation n’a pas de moteur de conformité.',
  profileNotSupported: 'Le moteur de conformité ne prend pas en charge ce type de profil.',
  notEntUser: 'Vous devez avoir un compte d’entreprise pour utiliser le moteur de conformité.',
  systemErr: 'Le moteur de conformité ne répond pas. Réessayez plus tard.',
}

export const consoleAuthMessage: typeof en.consoleAuthMessage = {
  noPermission: 'Vous n’avez pas l’autorisation de faire cette action.',
  adminNotFound: 'Nous n’avons pas trouvé cet administrateur.',
  errorValidation: 'Nous n’avons pas pu vérifier votre accès. Reconnectez-vous.',
}

export const engageMessage: typeof en.engageMessage = {
  errorParsing: 'Désolé, nous n’avons pas pu lire cette page.',
  errorParsingEmail: 'Désolé, nous n’avons pas pu lire cette adresse courriel.',
  noId: 'Choisissez d’abord un contact.',
  deleted: 'Contact supprimé',
  sURL: 'Désolé, nous n’avons pas pu créer d’URL courte. Réessayez.',
  handleNotFound: 'Nous n’avons pas trouvé ce nom d’utilisateur X (Twitter).',
}

/**
 * The two "page not found" messages differ in where the search took place: cannotFindPageFB speaks
 * of Facebook itself, cannotFindPage of the pages the user has connected. Likewise companyInvalid
 * concerns one page, whereas facebookTokens concerns the user's whole authorisation. Swapping them
 * would send people to the wrong remedy.
 */
export const FBServiceMessage: typeof en.FBServiceMessage = {
  cannotFindPageFB: 'Nous n’avons pas trouvé cette page sur Facebook.',
  cannotFindPage: 'Nous n’avons pas trouvé cette page parmi vos pages connectées.',
  companyInvalid: 'Cette page Facebook n’est plus connectée. Actualisez votre connexion à Facebook dans les paramètres.',
  facebookTokens: 'Votre autorisation Facebook a expiré. Actualisez votre connexion dans les paramètres.',
}

export const googlePlusMessages: typeof en.googlePlusMessages = {
  notAuthorized: 'Vous n’avez pas l’autorisation de publier sur ce réseau.',
}

export const leadMessages: typeof en.leadMessages = {
  operationFailed: 'Désolé, cette piste n’a pas pu être mise à jour. Réessayez.',
}

export const LIServiceMessage: typeof en.LIServiceMessage = {
  LITokenError: 'Votre autorisation LinkedIn a expiré. Actualisez votre connexion dans les paramètres.',
  noCompany: 'Nous n’avons trouvé aucune page d’entreprise pour ce compte LinkedIn.',
}

/**
 * serverMsg merely announces a newer version, while versionExpired says that the app cannot be
 * used further without updating. The second must keep its stronger wording.
 */
export const settingMessages: typeof en.settingMessages = {
  serverMsgTitle: 'Mise à jour disponible',
  serverMsg: 'Une nouvelle version de l’application vous attend.',
  versionExpired: 'Cette version de l’application n’est plus prise en charge. Mettez-la à jour pour continuer.',
}

/**
 * reOAuth is about the permission for a network and companyReOAuth about that for a company page.
 * The 25 posts a day in limitPostsReached is fixed text, so it has to be edited by hand if that
 * limit changes; pageLimitReached avoids this by giving no figure.
 */
export const shareServiceMessage: typeof en.shareServiceMessage = {
  shareJobError: 'Désolé, votre publication n’a pas pu être planifiée. Réessayez.',
  postingFromCron: 'Désolé, votre publication planifiée n’a pas pu être publiée.',
  reOAuth: 'Votre autorisation pour ce réseau a expiré. Actualisez votre connexion dans les paramètres.',
  duplicatePost: 'Vous avez déjà publié ce contenu sur ce réseau.',
  pageLimitReached: 'Cette page a atteint sa limite de publications pour aujourd’hui.',
  companyReOAuth: 'Votre autorisation pour cette page d’entreprise a expiré. Actualisez votre connexion dans les paramètres.',
  limitPostsReached: 'Limite de 25 publications par jour atteinte',
}

/**
 * These are two halves of one text with the network's name between them. With LinkedIn in the
 * middle, the join reads "ce réseau : LinkedIn. Ouvrez les paramètres". The second half brings the
 * full stop that closes the first sentence, so the joining code needs to add neither a space nor
 * punctuation.
 */
export const termsServices: typeof en.termsServices = {
  socialNetworkFailedMsg: 'Désolé, nous n’avons pas pu charger les centres d’intérêt de ce réseau : ',
  socialNetworkFailedMsg2: '. Ouvrez les paramètres et autorisez le compte avant de tout réinitialiser.',
}

export const TWServiceTestMessage: typeof en.TWServiceTestMessage = {
  errorStashingTwitter: 'Désolé, nous n’avons pas pu enregistrer votre connexion à X (Twitter). Réessayez.',
}

/**
 * Three authorisation states call for three different actions: an expired permission is refreshed
 * in the settings, a failed attempt is repeated, and an account never authorised is connected
 * first. Keep each remedy with its own key.
 */
export const TWServiceMessage: typeof en.TWServiceMessage = {
  twitterTokenError: 'Votre autorisation X (Twitter) a expiré. Actualisez votre connexion dans les paramètres.',
  errorOAuth: 'X (Twitter) n’a pas pu autoriser votre compte. Réessayez.',
  cannotFindToken: 'Ce compte X (Twitter) n’est pas encore autorisé. Connectez-le dans les paramètres.',
  errorTwitterProfile: 'Désolé, nous n’avons pas pu charger votre profil X (Twitter). Réessayez plus tard.',
  addTwitterAcct: 'Connectez d’abord un compte X (Twitter).',
}

export const indexMessage: typeof en.indexMessage = {
  globalError: 'Désolé, un problème est survenu. Réessayez plus tard.',
  emailUnsub: 'Votre désabonnement est confirmé : vous ne recevrez plus ces courriels.',
  invalidLink: 'Ce lien n’est pas valide ou a expiré.',
  maintenanceMsg: 'Nous faisons un peu d’entretien et serons bientôt de retour. Merci de votre patience !',
}

/**
 * [email] follows "administrateur" without a space. The inserted text must therefore bring its own
 * leading space, and an empty one still leaves a correct sentence ending in "administrateur.".
 * Adding a space in front of the slot would leave a gap before the full stop in that case.
 */
export const consoleServiceMessage: typeof en.consoleServiceMessage = {
  invalidEmailAccess: 'Nous n’avons trouvé aucun compte lié à cette adresse courriel. Communiquez avec votre administrateur[email].',
  invalidEmailorRegCodeAccess: 'Cette adresse courriel ou ce code d’inscription n’est pas valide.<br/><br/>Vérifiez et réessayez, ou communiquez avec votre administrateur[email].',
  inactiveAccount: 'Ce compte n’est pas actif. Communiquez avec l’administrateur de votre programme.',
  activatedAccount: 'Ce compte a déjà été activé. Vous pouvez vous connecter.',
}

/**
 * Several entries are parts of a longer message. PPReturn and accountExists1 end with a colon and
 * a space to take the error detail, and support opens with a full stop that closes whatever
 * precedes it. With the detail "timeout", accountExists1 plus support reads "une erreur :
 * timeout.", followed by the request to report it. accountExists2 and accountExists3 have no
 * closing full stop, so support can follow them too.
 */
export const NGComplianceMessage: typeof en.NGComplianceMessage = {
  PPServerError: 'Le moteur de conformité a renvoyé une erreur. Réessayez plus tard.',
  PPStoppedError: 'Le moteur de conformité s’est arrêté. Réessayez plus tard.',
  profileNotApproved: 'Vérifier le statut du profil',
  patrolNotConnected: 'Votre moteur de conformité n’est pas connecté. Connectez-le pour continuer.',
  complianceServiceUnavailable: 'Le moteur de conformité n’est pas disponible pour le moment. Réessayez plus tard.',
  AutoApproved: 'Approuvé automatiquement',
  PPError1: 'Le moteur de conformité n’a pas trouvé vos comptes',
  PPReturn: 'Proofpoint a renvoyé une erreur : ',
  linkedInAccountMissing: 'Il n’y a aucun compte LinkedIn dans la liste des comptes',
  PPError2: 'Le moteur de conformité n’a pas pu vérifier votre profil',
  accountExists1: 'Le compte figure dans la liste des comptes, mais Proofpoint a renvoyé une erreur : ',
  support: '.  Signalez cette erreur au soutien technique de [AppTitle].',
  accountExists2: 'Le compte figure dans la liste des comptes, mais son profil est manquant',
  accountExists3: 'Le compte figure dans la liste des comptes, mais il n’est pas connecté à [AppTitle]',
  cannotReviewProfile: 'Le ou les profils ne peuvent pas être examinés pour le moment.',
  cannotReviewProfileNoNetwork: 'Le ou les profils ne peuvent pas être examinés pour le moment. Aucun réseau social valide n’est connecté.',
  cannotReviewProfileNetworkInvalid: 'Le ou les profils ne peuvent pas être examinés pour le moment. La connexion au réseau social n’est plus valide.',
  ppUrlNotMatched: 'L’adresse de ce profil ne correspond pas à celle du moteur de conformité.',
}

/**
 * The activation texts describe an order the user must follow: open the link in the email first,
 * then come back and click « Activer ». The three emails and the one-hour wait in threeActivations
 * are written out as words, so a changed limit needs a changed sentence. The message for invalid
 * input names both the address and the code, without telling which one failed.
 */
export const enterpriseService: typeof en.enterpriseService = {
  missingFields: 'Remplissez tous les champs.',
  validEmail: 'Saisissez une adresse courriel valide.',
  wrongAccount: 'Ce compte appartient à une autre entreprise.',
  invalid: 'L’adresse courriel ou le code d’accès n’est pas valide. Vérifiez et réessayez.',
  notActivated: 'Votre compte [AppTitle] n’a pas encore été activé. Communiquez avec l’administrateur de votre programme.',
  wrongWhiteLabel: 'Votre compte ne peut pas être utilisé avec [AppTitle]. Connectez-vous à l’application de votre entreprise.',
  systemDown: 'Nous ne pouvons pas activer de comptes pour le moment. Réessayez plus tard.',
  alreadyReg: 'Cette adresse courriel est déjà inscrite. Connectez-vous.',
  threeActivations: 'Trois courriels d’activation ont déjà été demandés et envoyés. Supprimez ces courriels, attendez une heure, puis soumettez de nouveau votre adresse courriel pour l’activation.',
  activationExp: 'Votre courriel d’activation a expiré. Demandez-en un nouveau.',
  activationNoClick: 'Cliquez d’abord sur le lien de votre courriel d’activation, puis revenez ici et cliquez sur « Activer ».',
}

/**
 * A lone string rather than a section, which is why later.ts takes it out of the spread and stores
 * it under a dotted key instead of its export name. The option quoted in guillemets has to stay
 * the same as the label it points to, or the user will look for a choice that does not exist.
 */
export const loginDisabled: string = 'Votre organisation exige l’authentification unique. Revenez en arrière et choisissez l’option « Authentification unique (SSO) »'
