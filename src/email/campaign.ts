import { DASHBOARD } from './referrer'

/** The route parameters with which a link opens a series or an e-mail. The way back leads to its tab on the dashboard. */
export const campaign = (list: 'subscribe' | 'schedule', message: { subscribableid?: string; ecommid?: string }) => ({
  message,
  referrer: [{ list, dest: DASHBOARD }],
})
