/** What the screens that send an e-mail of the library are given: the e-mail, and the way back to the dashboard. */
export const campaign = (list: 'subscribe' | 'schedule', message: { subscribableid?: string; ecommid?: string }) => ({
  message,
  referrer: [{ list, dest: 'main.eCommunication.dashboard' }],
})
