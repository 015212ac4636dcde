import { StateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'
import { tr } from '#/utils/translate'
import { agoraDebugPanel } from '#/voice_debug_panel/agora_debug_panel_controller'
import { showCenterToast } from '#/widgets/vomo_toast'
import type { Microphone } from './microphone'

type PlayStatus = 'stopped' | 'playing' | 'paused' | 'failed'

/**
 * The status of the song that the user plays in the room. When a song ends, its status stays `playing`, but the
 * listeners are called once more.
 */
export class VomoRoomPlayStatus extends StateObject<PlayStatus> {
  build(): PlayStatus {
    return 'stopped'
  }
}
export const vomoRoomPlayStatusProvider = VomoRoomPlayStatus.provider('vomoRoomPlayStatusProvider', { keepAlive: true })

/** Plays a song together with the user's voice, to the room and to the user. */
export class RoomMusic {
  #song: HTMLAudioElement | undefined
  #address: string | Promise<string> = ''
  #isOn = false
  #volume = 1
  #gain: AudioParam | undefined

  constructor(private readonly microphone: Microphone) {}

  /**
   * Plays a song from the given second. If this is called again, only the last song plays, even if the address of an
   * earlier one arrives later.
   */
  async startPlayMusic(address: string | Promise<string>, from = 0): Promise<void> {
    this.#song?.pause()
    const song = new Audio()
    this.#song = song
    this.#address = address
    this.#isOn = true
    song.onplaying = () => this.#setStatus(song, 'playing')
    song.onpause = () => song.ended || this.#setStatus(song, 'paused')
    song.onended = () => this.#setStatus(song, 'playing', true)
    song.onerror = () => this.#fail(song, song.error?.message)
    try {
      song.src = await address
    } catch (error) {
      return this.#fail(song, error)
    }
    if (song !== this.#song || !this.#isOn) return
    song.currentTime = from
    this.#gain = this.microphone.mix(song, this.#volume)
    song.play().catch(() => {}) // reported by `onerror`
  }

  /** Continues the song after a pause, even if the microphone was closed in between. */
  resumeMusic(): void {
    if (this.#song) void this.startPlayMusic(this.#address, this.#song.currentTime)
  }

  /** Pauses the song. */
  stopPlayMusic(): void {
    this.#isOn = false
    this.#song?.pause()
    if (vomoRoomPlayStatusProvider().state === 'playing') vomoRoomPlayStatusProvider().state = 'paused'
  }

  /** Stops the song and forgets it. Called when the user leaves the room. */
  end(): void {
    this.stopPlayMusic()
    this.#song = undefined
    vomoRoomPlayStatusProvider().state = 'stopped'
  }

  /** The volume of the song, from 0 to 100. */
  get playMusicOutVolume(): number {
    return this.#volume * 100
  }
  setPlayMusicOutVolume(volume: number): void {
    this.#volume = volume / 100
    if (this.#gain) this.#gain.value = this.#volume
  }

  #fail(song: HTMLAudioElement, error: unknown) {
    if (song !== this.#song) return
    agoraDebugPanel.show('audio', { 'mixing reason': `${error}` })
    Logger.error('try_catch_exception', 'onAudioMixingStateChanged failed', error)
    showCenterToast(tr('Playback failed'))
    this.#setStatus(song, 'failed', true)
  }

  /**
   * Changes the status of the song. With `isEvent`, listeners are called even if the status stays the same. Ignores
   * songs that have been replaced.
   */
  #setStatus(song: HTMLAudioElement, next: PlayStatus, isEvent = false) {
    const status = vomoRoomPlayStatusProvider()
    if (song !== this.#song) return
    if (isEvent && status.state === next) status.notifyListeners()
    else status.state = next
  }
}
