/*
 * Supplies the English wording for connected social networks, for delegates who act for somebody
 * else, and for the dialogs about accounts and compliance. Each export is a plain object of
 * strings, and the code that shows a text picks it by its key, so renaming a key breaks its
 * readers while changing the words doesn't. A token in square brackets, such as [Network], is
 * ordinary text here: the reader has to replace it, so its spelling belongs to the contract. Some
 * sentences are cut into pieces to go around a value, and the spaces at their ends count. The
 * import is a namespace because `advisorView` is exported here under the same name.
 */
import * as inCards from './cards'

/**
 * The first two texts enclose a name, which is why one ends and the other begins with a space:
 * 'Remove ' + 'Facebook' + ' profile' gives "Remove Facebook profile". Trimming them would run the
 * words together. The texts for X (Twitter) ask the user to choose among several profiles, so they
 * have an error of their own for an empty choice, and their title needs no name.
 */
export const removeProfileModal = {
  removeProfileTitle1: 'Remove ',
  removeProfileTitle2: ' profile',
  removeMsg: 'Are you sure you want to remove the following profile and its attached pages?',
  removeBtn: 'Remove',
  twitterMultiRemoveTitle: 'Remove X (Twitter) profiles',
  twitterMultiRemoveMsg: 'Please select the profiles you would like to remove:',
  noTwitterSelectedError: 'Please select at least one X (Twitter) profile',
}

/**
 * With [Network] as LinkedIn and [Days] as 3, `socialTokenErrorTitleDays` becomes "LinkedIn
 * authorization expires in 3 day(s)". The tooltips have their periods written out, 90 or 365 days,
 * while `socialTokenErrorHelp` takes [TokenDays], so a changed period must be changed in both
 * places. `networkDisconnectSuperDelegate` begins with a space and a small letter because it
 * continues the delegate warnings, which end without a full stop. `fbPermError` asks for a
 * refresh; the texts after it are for when that didn't help. Messages quote button labels such as
 * "Refresh connection", so rename them together. `switch` is a reserved word: destructuring it
 * needs another name.
 */
export const social = {
  socialNetworks: 'Social networks',
  sharingDefaults: 'Sharing Defaults',
  professionalArticles: 'Professional Articles',
  personalArticles: 'Personal Articles',
  switch: 'Switch',
  verifycompliance: 'verify compliance',
  signinLI: 'Sign in with LinkedIn',
  signinTW: 'Sign in with X (Twitter)',
  update: 'Update',
  refreshLocation: 'Refresh location',
  locationFormatTitleError: 'Check the location format',
  locationFormatBodyError: 'Location must be saved in this specific format: City, State, Country',
  addTW: 'Add a X (Twitter) account',
  signinFB: 'Sign in with Facebook',
  addInstagram: 'Add an Instagram Account',
  connectInstagram: "Please connect your Instagram account to Facebook, then click 'Refresh' above.",
  signinBrevano: 'Sign in with Brevano',
  postVisibility: 'Set Post Visibility',
  cPages: 'Pages',
  refreshPages: 'Refresh pages',
  locationFormat: 'City, State, Country',
  webNetworks: 'Web networks',
  updateEmail: 'Update Email Address',
  upgradeEnterprise: 'Upgrade To Enterprise',
  btnUpgrade: 'Upgrade',
  addPersonalFB: 'Add your personal Facebook profile',
  shareHeader: "I thought you'd be interested in this article",
  removeLI: 'Remove LinkedIn',
  removeTW: 'Remove X (Twitter)',
  removeFB: 'Remove Facebook',
  removeBrevano: 'Remove Brevano',
  linkedinProDefault: 'LinkedIn Professional Default',
  linkedinPersonalDefault: 'LinkedIn Personal Default',
  twitterPersonalDefault: 'X (Twitter) Personal Default',
  LICompanyProDefault: 'LinkedIn Company Professional Default',
  LICompanyPersonalDefault: 'LinkedIn Company Personal Default',
  FBPageProDefault: 'Facebook Page Professional Default',
  FBPagePersonalDefault: 'Facebook Page Personal Default',
  webshareProDefault: 'Webshare Professional Default',
  websharePersonalDefault: 'Webshare Personal Default',
  linkedIn: 'LinkedIn',
  facebook: 'Facebook',
  twitter: 'X (Twitter)',
  instagram: 'Instagram',
  extraNetworks: 'Websites',
  extra: 'Other',
  networks: 'Networks',
  tooltipC1: 'Your organization and profile details. Your profile picture is pulled from your connected Facebook or LinkedIn account. The email address is associated with your Brevano Amplisto Account, which may be different than the email you use to login to your social network(s).',
  tooltipC2: 'X (Twitter) asks you to reauthorize your account every 90 days. Refresh the connection to keep publishing.',
  tooltipCFI: 'You share to the Facebook Pages and Instagram accounts that you manage. Refresh the connection to update them.',
  tooltipC2L: 'LinkedIn asks you to reauthorize your account every 365 days. Refresh the connection to keep publishing and to update your company pages.',
  tooltipC3: 'Choose which articles are shared to X (Twitter) by default: professional, personal or both.',
  tooltipC4: 'Choose which articles are shared to your pages by default: professional, personal or both.',
  tooltipC5: 'The articles you share can also appear on your own websites. Choose which articles go to each website by default.',
  tooltipC6: 'Connect your social account to share content to that network through [AppTitle].',
  tooltipC7: 'Steps to connect Instagram to Facebook\n\n1.   Open the Instagram app and go to your profile.\n2.   Make sure that you use a professional account. You can switch to one in the settings.\n3.   Return to your profile and tap “Edit profile”.\n4.   Under “Public business information”, tap “Page”.\n5.   Select the Facebook Page that you want to connect, or create a new one.\n6.   Follow the steps on the screen to confirm the connection.\n7.   Return to Amplisto “Account Settings” and click “Refresh” on Facebook/Instagram section.\n8.   Your Instagram is now connected to Amplisto.',
  brevanoTooltip: 'See curated company content from Brevano under the Brevano stream. Connect your Brevano account to access this feature.',
  logout: 'Logout',
  refreshConnection: 'Refresh connection',
  stopPublishing: 'Stop publishing to [Network]',
  removeCampaign: 'Remove [Network] from subscriptions',
  your: 'Your',
  socialTokenErrorTitle: '[Network] authorization has expired',
  socialTokenErrorTitleDays: '[Network] authorization expires in [Days] day(s)',
  socialTokenErrorBody: 'Please click "Refresh connection" to continue publishing to [Network].',
  socialTokenErrorBodyCampaign: 'Please click "Refresh connection" to continue publishing your stream subscriptions to [Network].',
  socialTokenErrorHelp: 'For security purposes, the social networks require that you reauthorize to publish to [Network] every [TokenDays] days.',
  networkDisconnectedDelegate: "[Publisher]'s [Network] account has expired. Please remind them to refresh their connection",
  networkDisconnectDelegateSoon: "[Publisher]'s [Network] account expires in [Days] day(s) and it is currently set as a default network. Please remind them to refresh their connection",
  networkDisconnectSuperDelegate: ' or click below to refresh on their behalf.',
  fbPermError: "We've detected an issue that will prevent the connection to any Facebook Pages. Please use the Refresh button to reauthorize the connection, ensure at least one Page is selected, and approve all requested permissions.",
  fbPermErrorAfterRefresh: 'We are still detecting an issue that will prevent the connection to any Facebook Pages. Please remove and reconnect your Facebook account, ensure at least one Page is selected, and approve all requested permissions.',
  removeReaddFbTitle: 'Facebook Permissions Error',
  removeReaddFbMessage: "We are still detecting an issue that will prevent the connection to any Facebook Pages. Please click the 'Reconnect Facebook' button below to remove and reconnect your Facebook account, ensure at least one Page is selected, and approve all requested permissions.",
  removeReaddFbButton: 'Reconnect Facebook',
  manageProfile: 'Manage profile',
  manageProfiles: 'Manage profiles',
  manageComplianceProfiles: 'Manage compliance profiles',
  shareByEmailSubject: "I thought you'd be interested in this",
  selectYourNetworks: 'Select your networks',
  managePage: 'Manage page',
  selectCompanyPageTitle: 'Select company pages',
  selectCompanyPageMsg: 'Please select the LinkedIn company pages that you would like to connect to ',
  tooltipC2FI: 'Facebook asks you to reauthorize your account every 90 days. Refresh the connection to keep publishing to your pages.',
  upgradeMsg: 'You can only upgrade to an enterprise account through a company account.',
  lastLogin: 'You sign in with this network. Please connect another one before you remove it.',
  accountConnected: 'The account has been connected.',
  notConnected: 'This network isn’t connected.',
  expired: 'Connection expired',
  enterprise: 'Enterprise',
  expert: 'Expert',
  icon: 'Icon',
}

/**
 * Despite the name, these texts are about the user's own delegates; `delegateView` has those about
 * the people the user acts for. The spread comes first, so a key written here wins over the same
 * key from the cards: if both had `edit`, 'Edit' from here would be shown. Moved to the end, the
 * spread would win instead. It copies one level only, so a nested object would be replaced as a
 * whole, not merged. `await` can be read as a property, but can't become a variable of that name
 * in a module.
 */
export const advisorView = {
  ...inCards.advisorView,
  add: 'Add delegate',
  pendingEmpty: 'You have no pending delegates',
  pendingAcceptance: 'Pending Acceptance',
  pendingTitle: 'Pending delegates',
  acceptedTitle: 'Accepted delegates',
  acceptedEmpty: 'You have no accepted delegates. For a delegate to be listed here, your delegation request must be approved by your administrator and accepted by the delegate',
  edit: 'Edit',
  permissions: 'Permissions: ',
  resend: 'Resend',
  await: 'Awaiting Approval',
  awaitTooltip: 'This request is being reviewed by Program Admin team',
}

/**
 * The three help texts ask for what `delegationCtrl` has complaints about: `invalidEmail`,
 * `fillOutFirstName` and `fillOutLastName`. A field added here probably needs such a message there
 * too.
 */
export const addDelegate = {
  title: 'Delegate Details',
  emailHelpText: 'Delegate Email',
  fNameHelpText: 'Delegate First Name',
  lNameHelpText: 'Delegate Last Name',
  delegationRights: 'Select delegation rights:',
  submit: 'Add',
}

/**
 * Has no texts for name or address, since only the permissions of an existing delegate change
 * here. `delegationAria.updatePermissions` has the same words as `submit`; change them together.
 */
export const updateDelegate = {
  title: 'Update Delegate Permissions',
  submit: 'Update permissions',
}

/**
 * Written for the delegate's side: `empty` speaks of people the reader can act for, and `view`
 * leads back to the reader's own account. `superPublisherTooltip` says what scheduling directly
 * means: content goes out without the approval of the person it is scheduled for. Keep that
 * consequence in the text when rewording it, as the short label 'Direct Scheduling' doesn't tell
 * it.
 */
export const delegateView = {
  view: 'Switch to my account',
  accept: 'Accept',
  bypassApproval: 'Direct Scheduling',
  content: 'View content',
  empty: 'There is nobody you can act for yet.',
  superPublisherTooltip: 'User permits delegate(s) to schedule content at will. No approval for content required from user.',
}

/**
 * These name the action together with its object, as in 'Remove this Delegate', so that they make
 * sense without the things around them. `granted` and `notGranted` are a pair for the two states
 * of one permission. 'Add delegate' is also the text of `advisorView.add`: if the two differ, what
 * is read aloud no longer matches what is seen.
 */
export const delegationAria = {
  editProfile: 'Edit profile',
  delegateHeader: 'Delegates',
  advisorHeader: 'Advisors',
  granted: 'Permission granted',
  notGranted: 'Permission not granted',
  removeDelegate: 'Remove this Delegate',
  cancelAddDelegate: 'Cancel delegation details',
  addDelegate: 'Add delegate',
  updatePermissions: 'Update permissions',
  viewPersonalAccount: 'View your Personal Account',
  approveAdvisor: 'Approve this Advisor',
  cancelAdvisor: 'Cancel this Advisor',
  delegateForAdvisor: 'Delegate for this Advisor',
  removeAdvisor: 'Remove this Advisor',
}

/**
 * `scheduleLabel` tells what "All" in the short text covers: the recommended articles. If the
 * action ever covers something else, both have to change.
 */
export const delegationButtons = {
  notify: 'Notify',
  schedule: 'Schedule All',
  scheduleLabel: 'Schedule all recommended articles',
}

/**
 * Here the reader is the temporary delegate and leaves the advisor, not the other way round. The
 * object has no button labels, so a dialog with these texts has to take them from elsewhere.
 */
export const delegationPopup = {
  title: 'Removing Temp Advisor',
  msg: 'Please confirm that you would like to remove your temporary delegate account from this advisor.',
}

/**
 * [firstname lastname] is one token with a space inside, so a pattern that matches only letters
 * between the brackets would miss it. `emailNotAllowed` ends with a colon because the list of
 * domains follows. The bodies in pieces go around a name: `body1` brings the space before it, but
 * `body2` begins with "as", so the space after the name must come from the code that joins them.
 * `cancelDelegateReqBody1` has no space at its end either. The approval texts tell an order: the
 * administrator first, and only then is the delegate notified.
 */
export const delegationCtrl = {
  delegation: 'Delegation',
  alreadyLoaded: 'user already loaded',
  invalidEmail: 'Email not valid.',
  fillOutFirstName: 'First name must be filled out.',
  fillOutLastName: 'Last name must be filled out.',
  alreadyRequested: 'Delegate has already been requested.',
  hasOwnDelegateHeading: 'We cannot complete your delegate request',
  hasOwnDelegate: 'The requested delegate is already a [title] user, and has their own existing delegates. Please have [firstname lastname] remove all of their delegates before submitting another request.',
  belongsToOtherClient: 'This delegate belongs to another organization.',
  belongsToSelf: 'Unable to delegate to yourself.',
  emailNotAllowed: 'The email address entered is not allowed for delegation. Please request a delegate with one of the following email domains:',
  error: 'Sorry there was an error requesting this Delegate, please try again later.',
  delegateMustApprove: 'The Delegate must approve this request before being added.',
  adminMustApprove: 'The Admin must approve this request before the Delegate is notified.',
  sendingReq: 'Sending Delegation Request',
  confirmRemoveDelegate: 'Are you sure you want to remove this delegate?',
  confirmRemoveOwner: 'Are you sure you want to remove this publisher?',
  confirmRejection: 'Confirm Rejection',
  pleaseConfirm: 'Please confirm that you would you like to reject this delegation request',
  notInSystem: 'You are not allowed to request a delegate that is not in the system',
  delegateDeactivated: 'This delegate is not able to access the system, please contact your administrator.',
  delegateSuperPublisher: 'You are not allowed to request a delegate that is a Super Publisher, please contact your administrator',
  snackbarMsg: 'Note: All delegates appointed will have direct access to sharing across your social networks.',
  cancelDelegateReq: 'Cancel delegation request',
  cancelDelegateReqBody1: 'Your request to add',
  cancelDelegateReqBody2: 'as a delegate will be cancelled. Do you wish to continue?',
  removingDelegate: {
    title: 'Remove delegate',
    body1: 'By removing ',
    body2: 'as a delegate, they will no longer be able to delegate content for you. ',
    body3: 'Do you wish to continue?',
  },
  removingOwner: {
    title: 'Remove publisher',
    body1: 'By removing ',
    body2: 'as a publisher, you will no longer be able to delegate content for them. ',
    body3: 'Do you wish to continue?',
  },
}

/**
 * Results of a request, each a whole sentence without tokens or loose ends, so they can be shown
 * as they are. Both sides read them: `delegateNotFound` is for someone looking for a delegate,
 * `delegateLostPermission` for a delegate whose right to act for a publisher has ended.
 */
export const delegationMessage = {
  successRemoveDelegate: 'The delegate has been removed.',
  successRemoveTempAdvisor: 'The temporary advisor has been removed.',
  notActualUid: 'This request does not belong to your account.',
  waitForApproval: 'Your request has been sent and is waiting for approval.',
  delegateNotFound: 'We could not find this delegate.',
  successInsertDelegate: 'The delegate has been added.',
  delegateReject: 'The delegation request has been rejected.',
  delegateActivated: 'The delegation request has been accepted.',
  advisorRejected: 'The advisor has been rejected.',
  advisorNotFound: 'We could not find this advisor.',
  delegateLostPermission: 'You no longer have permission to delegate for this publisher. Please refresh your session.',
}

/**
 * The `<br/>` tags make line breaks only where the text is rendered as HTML; shown as plain text,
 * they would be visible. `msg3` speaks of a scheduled share and promises a later time, `msg5` says
 * only that the content waits for approval. `ownersProfiles` is the counterpart of `msg5` for
 * someone acting for an owner, and there it is the owner who can refresh. [owner] occurs in it
 * twice: `String.replace` with a plain string changes only the first, so all occurrences must be
 * replaced.
 */
export const errorModalCompliantAccount = {
  title: 'Compliance Issue',
  profileTitle: 'Warning: Pending/Expired Profiles',
  msg1: 'We cannot post to the selected social network. Please view your connected social networks, and review any compliance issues.',
  msg2: 'If you need help, please contact your program administrator.',
  msg3: 'Please note that your social profiles on the following accounts are currently in a pending or expired state:<br/><br/>[ExpiredAccounts]<br/><br/>This share will not be published until the above profiles have been approved. If profile approval takes place after the scheduled share time, the system will reschedule this share to a later time.',
  msg4: "Please be patient as the system verifies your post.  Your post will remain 'Pending…' until verified.",
  msg5: 'Your social profiles on the following accounts are in a pending or expired state:<br/><br/>[ExpiredAccounts]<br/><br/>This content will not be published until the above profiles have been approved.<br/><br/>You can manually refresh your profile status on the Account Settings page.',
  ownersProfiles: 'The social profiles of [owner] on the following accounts are in a pending or expired state:<br/><br/>[ExpiredAccounts]<br/><br/>This content will not be published until the above profiles have been approved.<br/><br/>[owner] can refresh their status on the Account Settings page.',
  btnOk: 'Ok',
  btnDismiss: 'Dismiss',
  btnGoTo: 'View connected accounts',
}

/**
 * `btnLater` is the only button text here; a button for choosing the audience needs its words from
 * elsewhere.
 */
export const facebookPublishModal = {
  title: 'One more step',
  msg: 'To post on Facebook you need to set who you want to share the posts with.',
  btnLater: 'Later',
}

/**
 * `NotRightNowBtn` begins with a capital, unlike `btnSocial`, and keys are case-sensitive.
 */
export const networkSigninModal = {
  title: 'Add new Social Network',
  msg: 'You can connect additional social networks on the Accounts page.',
  btnSocial: 'Go to Account Settings',
  NotRightNowBtn: 'Not right now',
}

/**
 * The message tells what continuing costs: the user's terms are removed and default articles
 * remain. Keep that warning in any new wording, since it has to be read before the choice.
 */
export const noNetworkModal = {
  title: 'All Social Networks have been deactivated',
  msg: 'Continuing will remove all terms and only return default articles.',
}

/**
 * The choice isn't harmless: `btnUpdate` agrees to a new analysis that discards the user's own
 * changes, which only the part in parentheses says.
 */
export const updateTermsModal = {
  title: 'Network added!',
  msg: "Would you like to update our analysis of your brand? (This will undo any changes you've made.)",
  btnUpdate: 'Update',
  btnNoThanks: 'No thanks',
}

/**
 * Offers no way to try again, only the advice to ask the administrator.
 */
export const userNotFoundModal = {
  title: 'Our system was not able to find your user profile data.',
  msg: 'Please contact your program administrator.',
}

/**
 * `msgEnt1` and `msgEnt2` are two parts of one sentence with room for a name between them: "Your
 * company has licenced", the name, "however your social account email is different…". Neither has
 * a space at the joint, so the code that joins them must add both. `findAccount1` does end with a
 * space, because the contact follows it directly.
 */
export const confirmConsumerModal = {
  title: 'Set up your account ',
  msgUser1: 'To get started, sign in with the email and access code from your company',
  btnEnterprise: 'Enterprise',
  title1: 'Enterprise Account',
  msgEnt1: 'Your company has licenced',
  msgEnt2: 'however your social account email is different than what your administrator has added for you. To set up your account, click next.',
  findAccount1: 'Already have an account, have questions, or need further assistance logging in, please contact ',
  findAccountSubject: 'Find my account',
  findAccountBody: 'Please add in your Email Address, Name and Enterprise if applicable',
}

/** After the user has loaded the page again while they acted for an account owner. */
export const ownerBefore = {
  title: 'This is your own account',
  body: 'You were acting for [name] before the page was loaded again.',
  unfinished: 'Something is still unfinished there: [entries].',
  post: 'a post',
  text: 'a text message',
  email: 'an e-mail',
  form: 'a form',
  stay: 'Stay here',
  goOn: 'Go on for [name]',
}
