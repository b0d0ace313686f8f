import { ref } from 'vue'
import { deployment } from '@/platform/deployment'
import { post } from '@/session/http'
import { user } from '@/session/UserData'

/** Says whether the server took the feedback. */
async function sendFeedbackEmail(feedback: string, email: string[] | string): Promise<boolean> {
  const data = { response: `"${feedback}"`, email }
  return (await post('/sendFeedbackEmail', { data }, { inPassing: true })) !== undefined
}

/** What is being written; whoever leaves the page finds it again. */
const response = ref('')

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '""' }

/** The message as the server puts it into its e-mail. */
const prepared = (text: string) =>
  text.replace(/[&<>"]/g, character => entities[character]!).replace(/\r?\n/g, '<br />')

function recipients(): string[] | string {
  const feedbackTo = user.settings.entTools?.feedbackTo
  return feedbackTo ? feedbackTo.split(';').map(address => address.trim()) : deployment.feedbackEmail
}

/** A word to the people who run the programme, or to those who make the product. */
export function FeedbackCtrl() {
  const state = ref<'writing' | 'sending' | 'thanks'>('writing')
  const problem = ref<'empty' | 'failed'>()

  async function submitFeedback() {
    if (state.value === 'sending') return
    problem.value = response.value.trim() ? undefined : 'empty'
    if (problem.value) return
    state.value = 'sending'
    const sent = await sendFeedbackEmail(prepared(response.value), recipients())
    state.value = sent ? 'thanks' : 'writing'
    if (sent) response.value = ''
    else problem.value = 'failed'
  }

  return { response, state, problem, submitFeedback }
}
