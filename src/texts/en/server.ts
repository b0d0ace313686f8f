/**
 * Gives English wording to outcomes of server work, such as posting, authorization, compliance
 * checks, activation and push notifications, with one object for each area. first.ts does not
 * spread this module, so these texts are not part of what the first page loads through it. Three
 * forms occur: finished sentences, templates with bracketed tokens, and fragments to which a name
 * or an error detail is joined. Edge spaces and missing full stops in the fragments are deliberate
 * parts of the joined result.
 */
export const serverMessages = {
  facebookPersonal: 'Facebook no longer accepts posts from apps on personal profiles. To keep sharing to Facebook, please add a Facebook Page.',
  facebookPersonalTitle: 'Add a Facebook Page',
  facebookBlocked: 'Sharing to Facebook is turned off for your account. Please contact your program administrator for more information.',
  twitterBlocked: 'Sharing to X (Twitter) is turned off for your account. Please contact your program administrator for more information.',
}

export const errorMessageAndroid = {
  noSenderId: 'Push notifications can’t be sent: the sender ID is missing.',
  noAppKey: 'Push notifications can’t be sent: the app key is missing.',
}

/**
 * alertTitle is a template with [AppTitle], while alertBody is a beginning: it ends in a colon and
 * a space so that what was read can be appended directly.
 */
export const applePushMessages = {
  alertTitle: 'Your [AppTitle] Article Was Read!',
  alertBody: 'Great job! Someone in your network just read: ',
}

/**
 * The last key contains a space, so it has to be quoted here and read with brackets instead of a
 * dot. Keys are matched letter by letter, so only the text on the right may be reworded.
 * noStreamErrorMsg holds br tags and belongs where HTML is rendered; the other texts are plain.
 */
export const articleServiceMessage = {
  noStreamError: 'No streams found',
  noStreamErrorMsg: 'There are no streams in your account yet.<br/><br/>Please contact your program administrator for more information.',
  unknownError: 'Sorry, something went wrong. Please try again later.',
  submissionError: 'Sorry, your content couldn’t be submitted. Please try again.',
  'ERROR zarOVavaduZOR': 'Sorry, your content couldn’t be loaded. Please try again later.',
}

/**
 * The second wording is the same refusal with the network named, for the case where the network is
 * known.
 */
export const authComMessage = {
  socialAccountConnected: 'This social account is already connected to another user.',
  socialAccountConnectedTW: 'This X (Twitter) account is already connected to another user.',
}

export const autoPostMessage = {
  noStreams: 'You aren’t subscribed to any streams yet.',
}

export const complianceMessage = {
  noCompliance: 'Your organization has no compliance engine.',
  profileNotSupported: 'The compliance engine doesn’t support this type of profile.',
  notEntUser: 'You need an enterprise account to use the compliance engine.',
  systemErr: 'The compliance engine isn’t responding. Please try again later.',
}

export const consoleAuthMessage = {
  noPermission: 'You don’t have permission to do this.',
  adminNotFound: 'We couldn’t find this administrator.',
  errorValidation: 'We couldn’t verify your access. Please sign in again.',
}

export const engageMessage = {
  errorParsing: 'Sorry, we couldn’t read this page.',
  errorParsingEmail: 'Sorry, we couldn’t read this email address.',
  noId: 'Please choose a contact first.',
  deleted: 'Contact deleted',
  sURL: 'Sorry, we couldn’t create a short URL. Please try again.',
  handleNotFound: 'We couldn’t find this X (Twitter) handle.',
}

/**
 * Two failed lookups are kept apart: cannotFindPageFB says that the network has no such page,
 * cannotFindPage that the page is not among those the user connected. The last two both send the
 * user to Settings, one for a lost page and one for an expired authorization.
 */
export const FBServiceMessage = {
  cannotFindPageFB: 'We couldn’t find this page on Facebook.',
  cannotFindPage: 'We couldn’t find this page among your connected pages.',
  companyInvalid: 'This Facebook Page is no longer connected. Please refresh your Facebook connection in Settings.',
  facebookTokens: 'Your Facebook authorization has expired. Please refresh your connection in Settings.',
}

export const googlePlusMessages = {
  notAuthorized: 'You aren’t authorized to post to this network.',
}

export const leadMessages = {
  operationFailed: 'Sorry, this lead couldn’t be updated. Please try again.',
}

export const LIServiceMessage = {
  LITokenError: 'Your LinkedIn authorization has expired. Please refresh your connection in Settings.',
  noCompany: 'We couldn’t find any company pages for this LinkedIn account.',
}

export const settingMessages = {
  serverMsgTitle: 'Update available',
  serverMsg: 'A new version of the app is ready for you.',
  versionExpired: 'This version of the app is no longer supported. Please update it to continue.',
}

/**
 * reOAuth concerns the authorization for a network and companyReOAuth the one for a company page,
 * so the user learns which connection to refresh. The 25 in limitPostsReached is fixed text, not a
 * token: if the applied limit changes, this wording has to change too. pageLimitReached gives no
 * number and is free of that tie.
 */
export const shareServiceMessage = {
  shareJobError: 'Sorry, your post couldn’t be scheduled. Please try again.',
  postingFromCron: 'Sorry, your scheduled post couldn’t be published.',
  reOAuth: 'Your authorization for this network has expired. Please refresh your connection in Settings.',
  duplicatePost: 'You have already posted this content to this network.',
  pageLimitReached: 'This page has reached its limit of posts for today.',
  companyReOAuth: 'Your authorization for this company page has expired. Please refresh your connection in Settings.',
  limitPostsReached: '25 posts per day limit reached',
}

/**
 * The name of a network goes between the two parts. The first ends in a colon and a space, and the
 * second starts with the full stop that closes the sentence, so neither needs anything added:
 * "From: " plus "LinkedIn" plus ". Please go to settings".
 */
export const termsServices = {
  socialNetworkFailedMsg: 'Sorry we where unable to load Interests From: ',
  socialNetworkFailedMsg2: '. Please go to settings and authorize the account, before resetting all again.',
}

export const TWServiceTestMessage = {
  errorStashingTwitter: 'Sorry, we couldn’t save your X (Twitter) connection. Please try again.',
}

export const TWServiceMessage = {
  twitterTokenError: 'Your X (Twitter) authorization has expired. Please refresh your connection in Settings.',
  errorOAuth: 'X (Twitter) couldn’t authorize your account. Please try again.',
  cannotFindToken: 'This X (Twitter) account isn’t authorized yet. Please connect it in Settings.',
  errorTwitterProfile: 'Sorry, we couldn’t load your X (Twitter) profile. Please try again later.',
  addTwitterAcct: 'Please connect an X (Twitter) account first.',
}

export const indexMessage = {
  globalError: 'Sorry, something went wrong. Please try again later.',
  emailUnsub: 'You have been unsubscribed and will no longer receive these emails.',
  invalidLink: 'This link isn’t valid, or it has expired.',
  maintenanceMsg: 'We are doing some maintenance and will be back soon. Thank you for your patience!',
}

/**
 * [email] stands directly against the word before it, so its replacement must bring its own
 * leading space. A value of " at the help desk" gives "Program Administrator at the help desk."
 * The token has to be replaced even when no contact is known, since it would otherwise be shown.
 * The registration-code text also holds br tags and needs HTML.
 */
export const consoleServiceMessage = {
  invalidEmailAccess: 'We couldn’t find an account with this email address. Please contact your Program Administrator[email].',
  invalidEmailorRegCodeAccess: 'This email address or registration code isn’t valid.<br/><br/>Please check it and try again, or contact your Program Administrator[email].',
  inactiveAccount: 'This account isn’t active. Please contact your program administrator.',
  activatedAccount: 'This account has already been activated. You can sign in now.',
}

/**
 * Several of these are parts of one longer message. PPReturn and accountExists1 end in a colon and
 * a space, ready for the error detail, and support starts with a full stop that closes whatever
 * precedes it. With the detail 404, PPReturn plus 404 plus support reads "returned an error : 404.
 * Please report this error". The accountExists texts separate three states of a listed account: an
 * error came back, the profile is missing, or the account is not connected.
 */
export const NGComplianceMessage = {
  PPServerError: 'The compliance engine returned an error. Please try again later.',
  PPStoppedError: 'The compliance engine has stopped. Please try again later.',
  profileNotApproved: 'Check profile status',
  patrolNotConnected: 'Your compliance engine isn’t connected. Please connect it to continue.',
  complianceServiceUnavailable: 'The compliance engine is unavailable at the moment. Please try again later.',
  AutoApproved: 'Approved automatically',
  PPError1: 'The compliance engine couldn’t find your accounts',
  PPReturn: 'Proofpoint returned an error : ',
  linkedInAccountMissing: 'There is no LinkedIn account in the accounts list',
  PPError2: 'The compliance engine couldn’t check your profile',
  accountExists1: 'The account exists in the accounts list, but Proofpoint returned an error : ',
  support: '.  Please report this error to the [AppTitle] Technical Support.',
  accountExists2: 'The account exists in the accounts list, but its profile is missing',
  accountExists3: 'The account exists in the accounts list, but it isn’t connected to [AppTitle]',
  cannotReviewProfile: 'The profile(s) can not be reviewed at this time.',
  cannotReviewProfileNoNetwork: 'The profile(s) can not be reviewed at this time. No valid social network connected.',
  cannotReviewProfileNetworkInvalid: 'The profile(s) can not be reviewed at this time. The social network connection is no longer valid.',
  ppUrlNotMatched: 'The address of this profile doesn’t match the one in the compliance engine.',
}

/**
 * threeActivations states its count and its one-hour wait in words, so both must follow the limits
 * that are applied. activationNoClick quotes the label “Activate”; if the button is renamed, this
 * sentence has to be renamed with it. notActivated and wrongWhiteLabel are templates that need
 * [AppTitle].
 */
export const enterpriseService = {
  missingFields: 'Please fill in all the fields.',
  validEmail: 'Please enter a valid email.',
  wrongAccount: 'This account belongs to another enterprise.',
  invalid: 'The email address or access code isn’t valid. Please check them and try again.',
  notActivated: 'Your [AppTitle] account hasn’t been activated yet. Please contact your program administrator.',
  wrongWhiteLabel: 'Your account can’t be used with [AppTitle]. Please sign in to your enterprise’s own app.',
  systemDown: 'We can’t activate accounts at the moment. Please try again later.',
  alreadyReg: 'This email address is already registered. Please sign in.',
  threeActivations: 'Three activation emails have already been requested and sent. Please delete those emails, wait an hour and then re-submit your email address for activation.',
  activationExp: 'Your activation email has expired. Please request a new one.',
  activationNoClick: 'Please click the link in your activation email first, then come back and click “Activate”.',
}

/**
 * The string annotation lets a translation typed with typeof use other words; without it the type
 * would be this exact sentence. The sentence quotes the name of a sign-in option, so the two
 * labels must stay the same for the user to find it.
 */
export const loginDisabled: string = "Your organization requires Single Sign On for login. Please go back and sign in using the 'Login with Single Sign On' option"
