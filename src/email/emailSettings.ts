import type { ECommunicationSettings } from '@/session/types/EntTools'
import { user } from '@/session/UserData'

/** What the organisation allows in the e-mail screens. */
export const emailSettings = (): ECommunicationSettings => user.settings.entTools?.eCommunicationSettings ?? {}
