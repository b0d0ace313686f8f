import * as accounts from './accounts'
import * as email from './email'
import * as interests from './interests'
import * as prospects from './prospects'
import * as reports from './reports'
import * as server from './server'
import * as settings from './settings'
import * as shares from './shares'
import * as sms from './sms'

const { loginDisabled, ...serverSections } = server

/** The texts of all other screens, and those that the server writes. */
export const later = {
  ...shares,
  ...accounts,
  ...interests,
  ...settings,
  ...reports,
  ...prospects,
  ...sms,
  ...email,
  ...serverSections,
  'server.enterprise.login_disabled': loginDisabled,
}
