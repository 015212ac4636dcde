import { isNative } from '#/platform/native'
import { Notifier } from '#/state/notifier'

/**
 * The phone's media volume, from 0 to 1. In a browser, it is only the volume of music that the user plays in a room.
 */
export interface MediaVolume {
  get(): Promise<number>
  set(volume: number): Promise<void>
}

/**
 * Volume of the music that the user plays in a room, as they hear it themselves. For browsers, which can't change the
 * volume of the device.
 */
export const ownVolume = new Notifier(1)
const browserVolume: MediaVolume = {
  get: async () => ownVolume.state,
  async set(volume) {
    ownVolume.state = volume
  },
}

const callPlugin = (method: string, options?: object) =>
  window.Capacitor!.nativePromise<{ volume: number }>('VomoMediaVolume', method, options)
const phoneVolume: MediaVolume = {
  get: async () => (await callPlugin('get')).volume,
  async set(volume) {
    await callPlugin('set', { volume })
  },
}

export const mediaVolume = isNative ? phoneVolume : browserVolume
