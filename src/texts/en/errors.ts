/**
 * Supplies the English wording for dialogs about lost access, expired sessions, plug-in pages and
 * work that is still being sent. first.ts spreads this module last, so its exports win if a name
 * occurs twice. Some messages are pieces of one sentence, and their outer spaces and commas make
 * the pieces fit.
 */
export const enterpriseErrorModal = {
  msg1: 'Your enterprise information has been updated, please login.',
  msg2: 'Your account is no longer valid, please contact your enterprise administrator. ',
  btnLogin: 'Login',
}

/**
 * The first three messages can be joined without a separator, because msg2 and msg2b each start
 * with a space: "There was an error posting. Your session has expired, please login again."
 * Trimming them would run the words together. msg5 is a template whose [AppTitle] has to be filled
 * before it is shown.
 */
export const errorModal = {
  title: 'Content not available',
  msg1: 'There was an error posting.',
  msg2: ' Your session has expired,',
  msg2b: ' please login again.',
  msg3: 'Please re-authenticate with these social networks or go to the Settings page to do so.',
  msg4: 'Your share has been sent to all the valid networks.',
  msg5: 'Your [AppTitle] version is out of date. Please refresh the page',
  msg6: 'Cannot find article',
  msg7: 'You do not have access to share this piece of content',
  msg8: 'You do not have direct access to share this piece of content, however it seems your advisor does.',
  noAccess: 'Your account can’t open what this link leads to.',
  accessEnded: 'You no longer have access to this page. You can still copy what you have written here.',
}

export const loginModal = {
  msg1: 'You are not logged in to the app.',
  msg2: 'Please login and re-open the plugin.',
}

export const iframeRedirectModal = {
  msg1: 'Analysed results have been opened in a new tab',
}

export const engageModal = {
  title: 'What would you like to do?',
  shareURL: 'Share this page',
  engageContact: 'Engage this contact',
}

export const noPluginModal = {
  title: 'This page belongs to the browser plug-in.',
  msg: 'Open the plug-in beside a profile or an article to find what goes with it.',
}

export const hardToReadModal = {
  title: 'Sorry, the contact you are trying to engage is really hard to read.',
  msg: 'Please make sure you are on the correct page',
}

/** While the user waits to switch accounts, to sign out or to log in at a network. */
export const stillSending = {
  post: 'Your post is still being sent.',
  draft: 'Your draft is still being saved.',
  review: 'Your post is still being reviewed.',
  text: 'Your text message is still being sent.',
  change: 'Your last change is still being saved.',
  then: 'You leave this page as soon as that is done. If you don’t wait, it may get lost.',
  dontWait: 'Don’t wait',
}

/**
 * The body needs [name] replaced by the owner of the account in use; otherwise the brackets appear
 * in the question.
 */
export const stillLeave = {
  title: 'Do you still want to leave this page?',
  body: 'You are still in the account of [name].',
  stay: 'Stay',
  leave: 'Leave',
}
