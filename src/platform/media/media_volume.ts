import { isNative } from '#/platform/native'
import { Notifier } from '#/state/notifier'

/** How loud the phone plays music, from 0 to 1. */
export interface MediaVolume {
  get(): Promise<number>
  set(volume: number): Promise<void>
}

/** A browser can't reach the phone's volume. There the user hears his own music as loud as this. */
export const ownVolume = new Notifier(1)
const browserVolume: MediaVolume = {
  get: async () => ownVolume.state,
  async set(volume) {
    ownVolume.state = volume
  },
}

const ask = (method: string, options?: object) =>
  window.Capacitor!.nativePromise<{ volume: number }>('VomoMediaVolume', method, options)
const phoneVolume: MediaVolume = {
  get: async () => (await ask('get')).volume,
  async set(volume) {
    await ask('set', { volume })
  },
}

export const mediaVolume = isNative ? phoneVolume : browserVolume
