import { isNative } from '#/platform/native'
import { Notifier } from '#/state/notifier'

/** The media volume of the phone, from 0 to 1. */
export interface MediaVolume {
  get(): Promise<number>
  set(volume: number): Promise<void>
}

/** The volume at which users hear their own music in a browser, where the phone's volume can't be changed. */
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
