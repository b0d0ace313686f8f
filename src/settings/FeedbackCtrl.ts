/*
 * Checks typed feedback, escapes it for an e-mail and posts it to the organisation's addresses or,
 * without those, to the deployment's own. The text lives in a store for unsaved input and is
 * released only after a successful send, so a failure doesn't lose it.
 */
import { ref, watch } from 'vue'
import { deployment } from '@/platform/deployment'
import { post } from '@/session/http'
import { whileLoading } from '@/session/loader'
import { useUnsavedText } from '@/session/unsaved'
import { user } from '@/session/UserData'

async function sendFeedbackEmail(feedback: string, email: string[] | string): Promise<boolean> {
  // The quotes added here are why escaping doubles the inner ones: say "hi" is sent as "say
  // ""hi""".
  const data = { response: `"${feedback}"`, email }
  return (await post('/sendFeedbackEmail', { data }, { inPassing: true })) !== undefined
}

/**
 * Replaced in a single pass, so the & of a new entity isn't escaped again: < becomes &lt; and not
 * &amp;lt;.
 */
const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '""' }

/** The server puts the text into an e-mail as it comes. */
const escapeForEmail = (text: string) =>
  text.replace(/[&<>"]/g, character => entities[character]!).replace(/\r?\n/g, '<br />')

function recipients(): string[] | string {
  const feedbackTo = user.settings.entTools?.feedbackTo
  return feedbackTo ? feedbackTo.split(';').map(address => address.trim()) : deployment.feedbackEmail
}

export const MOST_CHARACTERS = 2000

export function FeedbackCtrl() {
  const { text: response, settle } = useUnsavedText('feedback')
  const isSent = ref(false)
  const problem = ref<'empty' | 'tooLong' | 'failed'>()

  function findProblem() {
    // Text of nothing but spaces counts as empty. Length is taken as typed, before escaping makes
    // it longer, and exactly 2000 characters are still accepted.
    if (!response.value.trim()) return 'empty'
    return response.value.length > MOST_CHARACTERS ? 'tooLong' : undefined
  }
  // A problem goes as soon as it is mended.
  watch(response, () => (problem.value &&= findProblem()))

  async function submitFeedback() {
    problem.value = findProblem()
    if (problem.value) return
    isSent.value = await whileLoading(() => sendFeedbackEmail(escapeForEmail(response.value), recipients()))
    if (isSent.value) settle()
    else problem.value = 'failed'
  }

  return { response, isSent, problem, submitFeedback }
}
