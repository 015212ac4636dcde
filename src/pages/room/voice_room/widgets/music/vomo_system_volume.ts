/*
 * Shares the phone's media volume with the widgets that watch it, reading and writing it through
 * the platform.
 */
import { mediaVolume } from '#/platform/media/media_volume'
import { AsyncStateObject } from '#/state/state_object'

/** The phone's media volume, from 0 to 1. */
export class VomoSystemVolume extends AsyncStateObject<number> {
  build(): Promise<number> {
    return mediaVolume.get()
  }

  async changeSystemVolume(volume: number): Promise<void> {
    // Comes before the platform call, so a slider watching this value follows the finger without
    // waiting for the phone.
    this.value = volume
    await mediaVolume.set(volume)
  }
}
export const vomoSystemVolumeProvider = VomoSystemVolume.provider('vomoSystemVolumeProvider')
