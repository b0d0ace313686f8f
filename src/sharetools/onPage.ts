/** The share tools for a page that hosts them. */
export { startEditing } from './editing'
export { postBeingSaved } from './saving/saveShare'
export { default as ShareTools } from './tools/ShareTools.vue'
export { forgetUnsaved, isWritten } from './unsaved/unsaved'
