/**
 * Holds the English wording for content cards: sharing labels, replies to feedback and a few keys
 * that later sections build on. first.ts spreads these exports into one object by name. A text
 * with bracketed tokens is a template for fillText: card.limited with '[limit]' set to 3 reads "a
 * limit of 3 articles", as the number is turned into a string on the way.
 */
export const card = {
  like: 'Like this article',
  lessOfThis: 'Hide or see less of this',
  play: 'Play video',
  videoFailed: 'This video was unable to load.',
  severalImages: 'Several pictures',
  suggested: 'Suggested to your organization',
  notifications: 'Notifications',
  sharedOnce: 'Shared once on',
  sharedOften: 'Shared multiple times on',
  sharedAt: 'shared',
  shareTo: 'Share To:',
  notSharedTo: 'Not shared to:',
  openPost: 'Open the post',
  cantGoTo: 'Can’t be posted to:',
  cantBePosted: 'Can’t be posted',
  reconnect: 'Connect again',
  shareAgainTitle: 'Share Again Error',
  shareAgain: 'Share Again',

  success: 'Success',
  thanks: 'Thank you for your feedback!',
  undone: 'Based on your action, we will undo your feedback.',
  sourceUndone: 'Based on your action, we will undo your feedback and remove source from adjustment.',
  limited: "Based on your feedback, we've set a limit of [limit] articles from [Domain] for each stream or search result.",
  blocked: "Based on your feedback, we've blocked [Domain] from each stream or search result. You can view or edit blocklist in advanced settings.",
  advancedSettings: 'Advanced settings',
}

// Texts that the cards share with later sections

export const schedule = {
  processing: 'Processing',
  notComp: 'Not Compliant',
  pendingApproval: 'Profile Pending',
}

/**
 * Holds just the key that the cards need. A fuller section can spread such an object first and
 * then add its own keys, as the French advisorView does with its counterpart.
 */
export const advisorView = {
  pendingApproval: 'Pending Approval',
}

export const compose = {
  savedDraft: 'Draft saved',
}

export const contactShare = {
  shared: 'Shared',
}

export const shareTools = {
  commentURLPlaceholder: 'https://go.example/x7Kq',
}
