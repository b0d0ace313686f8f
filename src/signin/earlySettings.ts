import { loadSettings } from '@/session/UserData'

let early: ReturnType<typeof loadSettings> | undefined

/** Loads the settings while the page still waits for its texts. */
export const loadSettingsEarly = () => void (early = loadSettings())

/** The early settings, which count once; later calls load new ones. */
export function takeSettings() {
  const settings = early ?? loadSettings()
  early = undefined
  return settings
}
