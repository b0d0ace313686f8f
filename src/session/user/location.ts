/*
 * Reads, updates and disables the user's location by one server request each; nothing is kept or
 * checked here.
 */
import { get, post } from '../http'

export interface UserLocation {
  city: string
  regionCode: string
  countryCode: string
}

export const getUserLocation = () => get<UserLocation | null>('/getUserLocation')
export const updateUserLocation = (locObj: UserLocation | null) => post('/updateUserLocation', { locObj })
export const disableUserLocation = () => get('/disableUserLocation')
