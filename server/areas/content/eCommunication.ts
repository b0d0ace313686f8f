import { area } from '../../world'

/** E-mail campaigns, their mailing lists and senders. */
export const eCommunication = area()

// At each sign-in the service fetches the organisation's own lists and sender data.
eCommunication.get('/e-communication/profile/sync', c => c.json({}))
eCommunication.post('/e-communication/lists/sync', c => c.json({}))
