/** The share tools for a page that hosts them. */
export { default as ShareTools } from './ShareTools.vue'
export { startEditing } from './editing'
export { tabsFor } from './openShareTools'
export { forgetUnsaved, isUnsaved } from './unsaved/unsaved'
