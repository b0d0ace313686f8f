import { area } from '../../world'

/** Who the e-mails come from. */
export const sender = area()

// At each sign-in the service fetches the organisation's own lists and sender data.
sender.get('/e-communication/profile/sync', c => c.json({}))
sender.post('/e-communication/lists/sync', c => c.json({}))
