/**
 * Gathers English wording that many screens share: hover labels, tips, relative times, picker and
 * dialog buttons, and notices about connections, dates and default networks. first.ts merges each
 * export under its own name, so a name used here must not recur in a module spread after this one,
 * or that later object replaces the whole of this one. Several texts are fragments that get a
 * number or a contact joined on, so spaces at their edges are part of the wording.
 */
export const enabled: string = 'enabled'
/**
 * The explicit string type matters to translations that are typed with typeof, as the French texts
 * are. Without it the constant would have the literal type 'disabled', and no other word would
 * compile in its place. Properties of the objects below widen to string by themselves, so they
 * need no annotation.
 */
export const disabled: string = 'disabled'

export const mouseOver = {
  dateRange: 'Choose a date range',
  searchTerms: 'Search terms',
  selectStreams: 'Choose streams',
  moreOptions: 'More options',
  addArticle: 'Add your own article',
  seeShreHstry: 'See your share history',
  removeNetwork: 'Remove network',
  switchUser: 'Switch user',
  addRSS: 'Add RSS feed',
  startSearch: 'Start your search',
  searchOptions: 'Search options',
  filteredFor: 'Current filter:',
}

/**
 * Patterns for a date formatter, not texts to show. Letter case carries meaning: MM is the month
 * and mm the minutes, while h counts on a 12-hour clock and so needs the a marker. The fifth of
 * March at 14:07 becomes 03/05 plus the year, then 2:07 with its afternoon marker.
 */
export const format = {
  date: 'MM/dd/yyyy',
  dateTime: 'MM/dd/yyyy h:mma',
}

export const tips = {
  addPost: 'Add this share to your queue and it will be automatically scheduled at an optimal time this week.',
  customizePost: 'Add a comment of your own, then choose where and when to share.',
  searchPostAll: 'Search all your content.',
  searchPostSchedule: 'Search your scheduled posts.',
  searchPost: 'Search your posts.',
  searchPostNotification: 'Search your notifications.',
  adjustInterest: 'Click to adjust your content on applicable streams.',
  compose: "Craft a personalized post using content that you've sourced or created.",
  filterPost: 'Show only the content you want to see.',
  history: 'See what you’ve scheduled and what you’ve already shared.',
  settings: 'Connect your networks and make the app your own.',
  reports: 'See how your shares are doing and what your audience enjoys.',
  viewPost: 'You can read this content, but not share it.',
  shareNow: 'Share this content right away.',
  shareSoon: 'Your content will be shared shortly after being approved',
}

/**
 * Plural forms begin with a space because the count goes directly in front: 5 joined to ' minutes
 * ago' gives "5 minutes ago", and a trimmed text would give "5minutes ago". The singular forms
 * already contain their number, and 'yesterday' takes the place of a count of one day, so nothing
 * may be put before them.
 */
export const timeAgo = {
  justNow: 'just now',
  minuteAgo: '1 minute ago',
  minutesAgo: ' minutes ago',
  minsAgo: ' mins ago',
  hourAgo: '1 hour ago',
  hoursAgo: ' hours ago',
  yesterday: 'yesterday',
  daysAgo: ' days ago',
  oneWeek: '1 week ago',
  weeksAgo: ' weeks ago',
}

/**
 * The order of weekdays is data: it starts on Sunday, matching the numbers that JavaScript's
 * getDay returns, so index 0 is 'Sun' and index 3 is 'Wed'. A translation has to keep seven
 * entries in this order, whatever day its calendars usually start on.
 */
export const datePicker = {
  next: 'Next month',
  prev: 'Previous month',
  title: 'Choose a day',
  available: 'available',
  unavailable: 'unavailable',
  taken: 'Days with scheduled posts',
  weekdays: ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'],
}

/**
 * The capitals are part of the texts themselves, so they show without any styling. The
 * notifications key carries the wording for communication preferences, which a search for the
 * visible label should take into account.
 */
export const tabs = {
  history: 'HISTORY',
  schedule: 'SCHEDULE',
  recommended: 'RECOMMENDED',
  draft: 'DRAFT',
  account: 'ACCOUNT',
  notifications: 'COMMUNICATION PREFERENCES',
  advanced: 'ADVANCED',
}

export const artCatModal = {
  searchCategory: 'Search categories',
}

export const artEmailCopyModal = {
  editText: 'Edit your text',
  btnCopy: 'Copy',
  btnOk: 'Ok',
}

export const companyModal = {
  namePlaceHolder: 'Enter Company Name',
  btnCancel: 'Cancel',
}

export const multiSelectModal = {
  btnClear: 'Clear',
}

export const timePickerModal = {
  btnSet: 'Set',
  title: 'Choose a time',
}

/**
 * Texts with br tags need a place that renders HTML; as plain text the tags would show. The
 * default-network notice has four wordings, chosen by two questions: does compliance have to be
 * verified first, and is the post for an advisor? The Advisor wordings end in a colon and line
 * breaks so that the advisor can follow. noConnection ends in a space for the same reason, with a
 * contact to follow. The 15 minutes in chooseDate are words only and must agree with the limit
 * that is applied.
 */
export const service = {
  updateMsg: 'Your app needs to be updated. Click OK for an automatic update.',
  updateFromAppStoreMsg: 'Your app needs to be updated. Please visit the App Store or Google Play to update.',
  validURL: 'Please enter a valid url to connect to.',
  unableToConnectToServer: 'Unable to properly connect to the server.',
  unableToUnzip: 'Unable to properly unzip the archive.',
  roleWithoutContent: 'Please contact your program administrator, your role does not have permissions to see content.',
  technicalIssue: 'Sorry, we are experiencing some technical issues.',
  offline: "There is no connection at the moment. Please try again once it's back.",
  tooLarge: 'This is too large to be sent. Please choose a smaller file.',
  noConnection: "Sorry, we have a little problem, but we're looking into it. Please try starting the application again. If the problem continues, please contact ",
  great: 'Great!',
  clickEdit: 'Now click edit to see where the post is going.',
  tryChangingInterest: 'Try changing your interests to get more relevant articles.',
  tryDateChanging: 'Try changing your date range to get more relevant articles.',
  changeInterest: 'Change interests.',
  turnStreamOnOff: 'Turn streams on/off.',
  changeSocialNetworkDefault: 'Change your social network defaults in settings.',
  chooseOneSocialNetwork: 'Please choose at least one Social Network',
  chooseOneSocialNetworkAdvisor: 'Please choose at least one Social Network for the following advisor:<br /> <br />',
  defaultSocialNetworkTitle: 'Add default social network?',
  defaultSocialNetworkBodyCompliant: 'No default social network is set.<br/><br/>To schedule this post, please go to Settings and verify compliance to add a default network.',
  defaultSocialNetworkBodyCompliantAdvisor: 'No default social network is set.<br/><br/>To schedule this post, please go to Settings and verify compliance to add a default network for the following advisor:<br /> <br />',
  defaultSocialNetworkBody: 'No default social network is set.<br/><br/>Either add a default network in Settings, or Customize this article to select a social network.',
  defaultSocialNetworkBodyAdvisor: 'No default social network is set.<br/><br/>Either add a default network in Settings, or Customize this article to select a social network for the following advisor:<br /> <br />',
  validDate: 'Please choose a valid date.',
  chooseDate: 'Please choose a date at least 15 minutes in the future.',
  expiredDateInFuture: 'This post has been rescheduled to the last time available before this content has been set to expire.',
  expiredDate: 'This content is expired and cannot be shared.',
  expiredDateBookMark: 'This content is expired and cannot be bookmarked.',
  addCustomFeeds: 'Add Custom Feeds',
  bookmarks: 'Bookmarks',
  previouslyHiddenArticles: 'Previously Hidden Articles',
  checkYourWatchOrCalendar: 'That time has already passed. Please check your watch or your calendar.',
}

export const timePickerTemplate = {
  increaseHours: 'Increase Hours',
  decreaseHours: 'Decrease Hours',
  increaseMinutes: 'Increase Minutes',
  decreaseMinutes: 'Decrease Minutes',
  changePeriod: 'Change Period',
}

/**
 * Some keys share one English word, such as eCommunication and btnEmail, yet stay separate so that
 * a translation can tell a heading from a button. The key continue is a reserved word: it works as
 * a property, but destructuring it needs another local name.
 */
export const sharedTerms = {
  close: 'Close',
  loading: 'Loading',
  btnBack: 'Back',
  btnPrev: 'previous',
  btnNext: 'next',
  profile: 'Profile',
  webSharePage: 'Web share page',
  profileMsg: 'Your profile will only be used to connect to your managed pages.',
  content: 'Content',
  eCommunication: 'Email',
  btnEmail: 'Email',
  click: 'Click',
  relatedArticles: 'Related content',
  relatedArticle: 'Related article',
  all: 'All',
  goToSettings: 'Go to Settings',
  continue: 'Continue',
  msgSorry: 'Sorry, no data available.',
  msgSorry2: 'Please share more articles or check filters.',
  addComment: 'Add Comment',
  likes: 'Like',
  comments: 'Comment',
  remove: 'Remove',
  error: 'Error',
  allStreams: 'All Streams',
  allSubscribed: 'All Subscribed',
  allCorporate: 'All Corporate',
  allTrending: 'Trending Streams',
  allCurated: 'All Curated',
  personal: 'Personal',
  professional: 'Professional',
  add: 'Add',
  tryAgain: 'Try again',
  nothingFound: 'Nothing found',
}
