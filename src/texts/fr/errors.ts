/*
 * Supplies the French text for dialogs that interrupt the user: lost access, expired sessions,
 * failed posts, browser extension problems and leaving a page while something is still being sent.
 * Most sections are checked against their English namesakes. The last two, stillSending and
 * stillLeave, have no annotation, so their shape is simply what is written here and a forgotten
 * key is not reported in this module.
 */
import type * as en from '../en/errors'

export const enterpriseErrorModal: typeof en.enterpriseErrorModal = {
  msg1: 'Les renseignements de votre entreprise ont été mis à jour. Reconnectez-vous.',
  msg2: 'Votre compte n’est plus valide. Communiquez avec l’administrateur de votre entreprise. ',
  btnLogin: 'Se connecter',
}

/**
 * The leading spaces in msg2 and msg2b let them be appended directly to msg1, giving one running
 * text: the post failed, the session has expired, sign in again. Without them the sentences would
 * touch. In msg5, [AppTitle] is a slot and must stay as spelled.
 */
export const errorModal: typeof en.errorModal = {
  title: 'Contenu non disponible',
  msg1: 'Une erreur s’est produite lors de la publication.',
  msg2: ' Votre session a expiré.',
  msg2b: ' Reconnectez-vous.',
  msg3: 'Autorisez de nouveau ces réseaux sociaux, ici ou à la page Paramètres.',
  msg4: 'Votre partage a été envoyé à tous les réseaux valides.',
  msg5: 'Votre version de [AppTitle] n’est plus à jour. Actualisez la page',
  msg6: 'Article introuvable',
  msg7: 'Vous n’êtes pas autorisé à partager ce contenu',
  msg8: 'Vous n’êtes pas directement autorisé à partager ce contenu, mais il semble que le propriétaire du compte le soit.',
  noAccess: 'Votre compte ne peut pas ouvrir ce à quoi mène ce lien.',
  accessEnded: 'Vous n’avez plus accès à cette page. Vous pouvez encore copier ce que vous y avez écrit.',
}

export const loginModal: typeof en.loginModal = {
  msg1: 'Vous n’avez pas ouvert de session dans l’application.',
  msg2: 'Connectez-vous et rouvrez l’extension.',
}

export const iframeRedirectModal: typeof en.iframeRedirectModal = {
  msg1: 'Les résultats de l’analyse se sont ouverts dans un nouvel onglet',
}

export const engageModal: typeof en.engageModal = {
  title: 'Que souhaitez-vous faire ?',
  shareURL: 'Partager cette page',
  engageContact: 'Interagir avec ce contact',
}

export const noPluginModal: typeof en.noPluginModal = {
  title: 'Cette page fait partie de l’extension du navigateur.',
  msg: 'Ouvrez l’extension à côté d’un profil ou d’un article pour trouver ce qui s’y rapporte.',
}

export const hardToReadModal: typeof en.hardToReadModal = {
  title: 'Désolé, le contact avec qui vous souhaitez interagir est vraiment difficile à cerner.',
  msg: 'Vérifiez que vous êtes sur la bonne page',
}

/** While the user waits to switch accounts, to sign out or to log in at a network. */
export const stillSending = {
  post: 'Votre publication est encore en cours d’envoi.',
  draft: 'Votre brouillon est encore en cours d’enregistrement.',
  review: 'Votre publication est encore en cours de vérification.',
  text: 'Votre SMS est encore en cours d’envoi.',
  change: 'Votre dernière modification est encore en cours d’enregistrement.',
  then: 'Vous quitterez cette page dès que ce sera terminé. Si vous n’attendez pas, cela risque d’être perdu.',
  dontWait: 'Ne pas attendre',
}

/**
 * The body has a slot, [name], for the account the user is still in. The two buttons answer the
 * title's question, so stay refuses and leave confirms; rewording the title must keep that
 * direction.
 */
export const stillLeave = {
  title: 'Voulez-vous toujours quitter cette page ?',
  body: 'Vous êtes encore dans le compte de [name].',
  stay: 'Rester',
  leave: 'Quitter',
}
