export const enterpriseErrorModal = {
  msg1: 'Your enterprise information has been updated, please login.',
  msg2: 'Your account is no longer valid, please contact your enterprise administrator. ',
  btnLogin: 'Login',
}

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

export const hardToReadModal = {
  title: 'Sorry, the contact you are trying to engage is really hard to read.',
  msg: 'Please make sure you are on the correct page',
}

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

export const facebookPublishModal = {
  title: 'One more step',
  msg: 'To post on Facebook you need to set who you want to share the posts with.',
  btnLater: 'Later',
}
