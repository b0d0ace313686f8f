import { confirmAlert } from '@/session/alerts'
import EmailQuestion from './EmailQuestion.vue'

/** Answers `undefined` when the user closes the question. */
export const askForEmail = (title: string, next: string, isValid?: (email: string) => boolean) =>
  confirmAlert<string>(title, EmailQuestion, [], { props: { title, next, isValid }, dismissal: 'escape' })
