/*
 * Registers phones under their ids, together with the uuid of the signed-in account, and lists
 * them on a sample page. A new registration replaces the one under the phone's previous id.
 */
import * as is from '../../is'
import { bodyOf } from '../../request'
import { accountOf, area, dropOldest, perWorld } from '../../world'

/** Phones that get push messages. */
export const devices = area()

interface Device {
  id: string | null
  prevId?: string | null
  type: 'ios' | 'android'
  appVer: string | null
  permGranted?: boolean
}

/** The registered phones by id. `/sample/devices` shows them. */
const registered = perWorld(() => new Map<string, Device & { uuid?: string }>())

devices.post('/setDeviceID', async c => {
  const device = await bodyOf(c, {
    id: is.nullable(is.text),
    prevId: is.optional(is.nullable(is.text)),
    type: is.oneOf('ios', 'android'),
    appVer: is.nullable(is.text),
    permGranted: is.optional(is.flag),
  })
  // The old entry goes before the new one is set. In the other order, a phone whose prevId equals
  // its id would delete itself.
  registered(c).delete(String(device.prevId))
  registered(c).set(String(device.id), { ...device, uuid: accountOf(c).settings.uuid })
  dropOldest(registered(c))
  return c.json({})
})

devices.get('/sample/devices', c => c.json([...registered(c).values()]))
