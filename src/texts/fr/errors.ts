import type * as en from '../en/errors'

export const enterpriseErrorModal: typeof en.enterpriseErrorModal = {
  msg1: 'Les renseignements de votre entreprise ont été mis à jour. Reconnectez-vous.',
  msg2: 'Votre compte n’est plus valide. Communiquez avec l’administrateur de votre entreprise. ',
  btnLogin: 'Se connecter',
}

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

export const hardToReadModal: typeof en.hardToReadModal = {
  title: 'Désolé, le contact avec qui vous souhaitez interagir est vraiment difficile à cerner.',
  msg: 'Vérifiez que vous êtes sur la bonne page',
}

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

export const facebookPublishModal: typeof en.facebookPublishModal = {
  title: 'Encore une étape',
  msg: 'Pour publier sur Facebook, vous devez choisir qui peut voir vos publications.',
  btnLater: 'Plus tard',
}
