import { confirmAlert } from '@/session/alerts'
import EmailQuestion from './EmailQuestion.vue'

/** Asks for an e-mail address; dismissed, it answers nothing. */
export const askForEmail = (title: string, next: string, isValid?: (email: string) => boolean) =>
  confirmAlert<string>(title, EmailQuestion, [], { props: { title, next, isValid }, dismissal: 'escape' })
