import type { Text } from '#/utils/translate'
import { isNative } from './native'

export interface Place {
  readonly latitude: number
  readonly longitude: number
}

/** Why nobody can tell where the phone is. */
export class PositionError extends Error {
  constructor(override readonly message: Text) {
    super(message)
  }
}

/** Milliseconds. */
const TIMEOUT = 20_000
const DENIED = 1
const plugin = () => import('@capacitor/geolocation')

/** A browser asks the user by itself. */
async function askPermission(): Promise<void> {
  const { Geolocation } = await plugin()
  const { location } = await Geolocation.checkPermissions().catch(() => {
    throw new PositionError('Location services are disabled.')
  })
  if (location === 'denied')
    throw new PositionError('Location permissions are permanently denied, we cannot request permissions.')
  if (location !== 'granted' && isNative && (await Geolocation.requestPermissions()).location !== 'granted')
    throw new PositionError('Location permissions are denied')
}

export const position = {
  /** Where the phone is, if the user lets us know. Fails with a `PositionError`. */
  async current(): Promise<Place> {
    await askPermission()
    const options = { enableHighAccuracy: true, timeout: TIMEOUT, maximumAge: 10_000 }
    const { Geolocation } = await plugin()
    const { coords } = await Geolocation.getCurrentPosition(options).catch((error) => {
      throw new PositionError(error.code === DENIED ? 'Location permissions are denied' : 'Location not obtained')
    })
    return { latitude: coords.latitude, longitude: coords.longitude }
  },
}
