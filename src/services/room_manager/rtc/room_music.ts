import { StateObject } from '../../../state/state_object'
import { Logger } from '../../../utils/logger/logger'
import { tr } from '../../../utils/translate'
import { showCenterToast } from '../../../widgets/vomo_toast'
import type { Microphone } from './microphone'

/** What becomes of the song that the user plays into the room. Announces `playing` anew each time the song starts over. */
export class VomoRoomPlayStatus extends StateObject<'stopped' | 'playing' | 'paused' | 'failed'> {
  build() {
    return 'stopped' as const
  }
}
export const vomoRoomPlayStatusProvider = VomoRoomPlayStatus.provider('vomoRoomPlayStatusProvider', { keepAlive: true })

/** Mixes a song into the user's voice, over and over. The user hears it too. */
export class RoomMusic {
  #song: HTMLAudioElement | undefined
  #volume = 1

  constructor(private readonly microphone: Microphone) {}

  startPlayMusic(url: string, from = 0): void {
    this.stopPlayMusic()
    const song = new Audio(url)
    this.#song = song
    song.loop = true
    song.volume = this.#volume
    song.currentTime = from
    const status = vomoRoomPlayStatusProvider()
    song.onplaying = () => {
      status.state = 'playing'
      song.onseeked = () => status.announce()
    }
    song.onpause = () => {
      if (song === this.#song) status.state = 'paused'
    }
    song.onerror = () => {
      status.state = 'failed'
      Logger.error('try_catch_exception', `onAudioMixingStateChanged failed: ${song.error?.message}`)
      showCenterToast(tr('Playback failed'))
    }
    this.microphone.mix(song)
    song.play().catch(() => {}) // told by the events
  }

  /** Goes on where it was, also after the user has stood up and taken a seat again. */
  resumeMusic(): void {
    if (this.#song) this.startPlayMusic(this.#song.src, this.#song.currentTime)
  }

  /** Until it is resumed. */
  stopPlayMusic(): void {
    this.#song?.pause()
  }

  /** From 0 to 100. */
  setPlayMusicOutVolume(volume: number): void {
    this.#volume = volume / 100
    if (this.#song) this.#song.volume = this.#volume
  }
}
