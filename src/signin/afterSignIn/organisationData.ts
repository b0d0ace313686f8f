import { showReactions } from '@/notifications/socialStats'
import { getComplianceVendor } from '@/session/AppSettings'
import { get, post } from '@/session/http'
import { isEnterpriseCompliance, user } from '@/session/UserData'

const getConnectedAccounts = () => get<{ sourceType: string }[]>('/connectedAccounts')

/** Loads what other screens show to members of an organisation. Nothing waits for it, and errors aren't shown. */
export function loadOrganisationData() {
  void showReactions()
  if (user.eCommunicationAllowed) {
    void get('/e-communication/profile/sync', {}, { quiet: true })
    void post('/e-communication/lists/sync', undefined, { quiet: true })
  }
  if (user.smsAllowed) void findContactSources()
  if (isEnterpriseCompliance()) void getComplianceVendor()
}

async function findContactSources() {
  const accounts = await getConnectedAccounts()
  user.hasSFConnected = Array.isArray(accounts) && accounts.some(account => account?.sourceType === 'SALESFORCE')
}
