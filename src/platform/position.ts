import type { Text } from '#/utils/translate'
import { isNative } from './native'

export interface Place {
  readonly latitude: number
  readonly longitude: number
}

/** Thrown if the position isn't available. The message is a text for the user. */
export class PositionError extends Error {
  constructor(override readonly message: Text) {
    super(message)
  }
}

/** Milliseconds after which the request for the position fails. */
const TIMEOUT = 20_000
const DENIED = 1
const plugin = () => import('@capacitor/geolocation')

/**
 * Asks the user for the location permission, and throws a `PositionError` if they refuse. Browsers ask only later, when
 * the position is requested. `isExact` is false if the user allows only an approximate position.
 */
async function askPermission(): Promise<{ isExact: boolean }> {
  const { Geolocation } = await plugin()
  let permission = await Geolocation.checkPermissions().catch(() => {
    throw new PositionError('Location services are disabled.')
  })
  const isGranted = () => Object.values(permission).includes('granted') // "coarse" is enough
  if (!isGranted() && permission.location === 'denied')
    throw new PositionError('Location permissions are permanently denied, we cannot request permissions.')
  if (!isGranted() && isNative) {
    permission = await Geolocation.requestPermissions()
    if (!isGranted()) throw new PositionError('Location permissions are denied')
  }
  return { isExact: permission.location === 'granted' || !isNative }
}

export const position = {
  /** Returns the position of the device. Rejects with a `PositionError` if the user refuses or no position is found. */
  async current(): Promise<Place> {
    const { isExact } = await askPermission()
    const options = { enableHighAccuracy: isExact, timeout: TIMEOUT, maximumAge: 10_000 }
    const { Geolocation } = await plugin()
    const { coords } = await Geolocation.getCurrentPosition(options).catch((error) => {
      throw new PositionError(error.code === DENIED ? 'Location permissions are denied' : 'Location not obtained')
    })
    return { latitude: coords.latitude, longitude: coords.longitude }
  },
}
