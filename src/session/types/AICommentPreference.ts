/**
 * Limits comment preferences to fixed codes for tone, hashtags and length.
 */
export interface AICommentPreference {
  personality: 'prof' | 'serious' | 'funny' | 'enthus'
  hashtag: 'none' | 'little'
  length: 'short' | 'med' | 'long'
}
