import { accountOf, area, perWorld } from '../../world'

/** Phones that get push messages. */
export const devices = area()

interface Device {
  id: string | null
  prevId: string | null
  type: 'ios' | 'android'
  appVer: string
  permGranted?: boolean
}

/** The registered phones by id. `/sample/devices` shows them. */
const registered = perWorld(() => new Map<string, Device & { uuid?: string }>())

devices.post('/setDeviceID', async c => {
  const device = await c.req.json<Device>()
  registered(c).delete(String(device.prevId))
  registered(c).set(String(device.id), { ...device, uuid: accountOf(c).settings.uuid })
  return c.json({})
})

devices.get('/sample/devices', c => c.json([...registered(c).values()]))
