import { anyJson, int, list, record, text } from '#/model/record'
import { VomoScanMusic } from '#/platform/media/scan_music'
import { StorageUtil } from '#/services/cache_manager/vomo_storage_util'
import { microphoneStatusProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { agoraRtcManagerProvider } from '#/services/room_manager/rtc/agora_rtc_manager'
import { vomoRoomPlayStatusProvider } from '#/services/room_manager/rtc/room_music'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { AsyncStateObject, StateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'
import { tr } from '#/utils/translate'
import { VomoGeneralDialog } from '#/widgets/dialogs/vomo_general_dialog'
import { showCenterToast } from '#/widgets/vomo_toast'

/** A song on the phone. */
export class VomoMusicItem extends record('VomoMusicItem', {
  name: text,
  /** Path of the file. */
  url: text,
  id: text,
  /** Length of the song in milliseconds. */
  duration: int,
}) {}

type VomoRoomPlayModeEnum = 'loop' | 'random' | 'single'
const nextMode = { loop: 'random', random: 'single', single: 'loop' } as const

/** How the music continues after a song: with the next one, a random one, or the same again. */
export class VomoRoomPlayMode extends StateObject<VomoRoomPlayModeEnum> {
  build(): VomoRoomPlayModeEnum {
    return 'loop'
  }
  changeMusicMode(): void {
    this.state = nextMode[this.state]
  }
}
export const vomoRoomPlayModeProvider = VomoRoomPlayMode.provider('vomoRoomPlayModeProvider', { keepAlive: true })

interface Playlist {
  readonly musicList: readonly VomoMusicItem[]
  /** Index of the current song in the list, or -1 if there is none. */
  readonly currentIndex: number
}

const listKey = (uid: number) => `my_music_key_${uid}`
const playingKey = (uid: number) => `playing_music_key_${uid}`

/** The signed-in user's playlist, from which they play songs in rooms. It is stored on the phone. */
export class VomoMyMusic extends AsyncStateObject<Playlist> {
  /**
   * Number of songs that were started from the list since the user entered the room. While it is 0, the mode "loop"
   * plays and repeats the song from last time.
   */
  #startedCount = 0
  /** Number of songs in a row that failed to play. */
  #failures = 0

  async build(): Promise<Playlist> {
    this.onDispose(vomoRoomPlayStatusProvider().listen((now, before) => this.#onStatusChanged(now, before)))
    const uid = this.watch(authenticationUIDProvider()).value
    if (!uid) return { musicList: [], currentIndex: -1 }
    const [stored = [], last] = await Promise.all([
      StorageUtil.get(listKey(uid), list(anyJson)),
      StorageUtil.get(playingKey(uid), anyJson),
    ])
    const musicList = stored.flatMap(parseSong)
    const [playing] = parseSong(last)
    return { musicList, currentIndex: musicList.findIndex(({ id }) => id === playing?.id) }
  }

  /** The current song. If none was started yet, the one from last time. */
  get playing(): VomoMusicItem | undefined {
    return this.value?.musicList[this.value.currentIndex]
  }

  async add(items: readonly VomoMusicItem[]): Promise<void> {
    const { musicList, currentIndex } = await this.future
    const known = new Set(musicList.map(({ id }) => id))
    this.#save({ musicList: [...musicList, ...items.filter(({ id }) => !known.has(id))], currentIndex })
    for (const { id } of items) VomoScanMusic.keep(id).catch(reportNotStored)
  }

  async onDelete(song: VomoMusicItem): Promise<void> {
    const headline = tr('Confirm to delete this song?')
    if (await VomoGeneralDialog.ask({ headline, tag: 'delete_song' })) await this.startDelete(song)
  }

  async startDelete(song: VomoMusicItem): Promise<void> {
    const { musicList } = await this.future
    const { playing } = this
    if (song === playing) {
      agoraRtcManagerProvider().music.stopPlayMusic()
      StorageUtil.deleted(playingKey(this.#uid)).catch(reportNotStored)
    }
    const rest = musicList.filter((other) => other !== song)
    this.#save({ musicList: rest, currentIndex: playing ? rest.indexOf(playing) : -1 })
    VomoScanMusic.drop(song.id).catch(reportNotStored)
  }

  /**
   * Plays the song at an index of the list. If the index is too high, plays the last song. Does nothing but show a
   * toast if the list is empty, or if the user isn't on a seat with an open microphone.
   */
  async startPlay(index: number): Promise<void> {
    if (!(await this.checkIsOnMic())) return
    const { musicList } = await this.future
    const currentIndex = Math.max(0, Math.min(index, musicList.length - 1))
    const song = musicList[currentIndex]
    if (!song) return showCenterToast(tr('The playlist is empty'))
    this.value = { musicList, currentIndex }
    this.#startedCount++
    this.#play(song)
    StorageUtil.put(playingKey(this.#uid), song).catch(reportNotStored)
  }

  async startNextPlay(): Promise<void> {
    const { musicList, currentIndex } = await this.future
    if (vomoRoomPlayModeProvider().state === 'random') return this.#startRandomPlay()
    await this.startPlay(currentIndex + 1 < musicList.length ? currentIndex + 1 : 0)
  }

  async startPreviousPlay(): Promise<void> {
    const { musicList, currentIndex } = await this.future
    if (vomoRoomPlayModeProvider().state === 'random') return this.#startRandomPlay()
    await this.startPlay(currentIndex > 0 ? currentIndex - 1 : musicList.length - 1)
  }

  async #startRandomPlay() {
    const { musicList, currentIndex } = await this.future
    const drawn = Math.floor(Math.random() * musicList.length)
    await this.startPlay(drawn === currentIndex ? drawn + 1 : drawn)
  }

  /**
   * Plays the song that follows in the current play mode. That is the same one again in the mode "single", and in the
   * mode "loop" until the user has chosen a song in this room.
   */
  async goPlay(): Promise<void> {
    if (!(await this.checkIsOnMic())) return
    await this.future
    const mode = vomoRoomPlayModeProvider().state
    const isAgain = mode === 'single' || (mode === 'loop' && !this.#startedCount)
    if (isAgain && this.playing) this.#play(this.playing)
    else await this.startNextPlay()
  }

  /**
   * Pauses the music if it is playing, otherwise resumes it. If no song was chosen since the user entered the room,
   * starts one from the beginning.
   */
  async playOrPause(): Promise<void> {
    const { music } = agoraRtcManagerProvider()
    if (vomoRoomPlayStatusProvider().state === 'playing') music.stopPlayMusic()
    else if (!this.playing || !this.#startedCount) await this.goPlay()
    else if (await this.checkIsOnMic()) music.resumeMusic()
  }

  /**
   * Checks whether the user is on a seat and not muted, as music needs that. If not, a toast tells them. Songs are also
   * sent while the microphone is broken.
   */
  async checkIsOnMic(): Promise<boolean> {
    const roomId = roomManagerProvider().currentRoomID
    const isAudible = roomId !== '' && microphoneStatusProvider(roomId).state !== 'muted'
    if (!isAudible) showCenterToast(tr('You need to turn on the microphone to play music'))
    return isAudible
  }

  /**
   * Starts the next song when one has ended or failed. Stops when all songs have failed, and in the mode "single" after
   * the first failure.
   */
  #onStatusChanged(now: string, before: string) {
    if (now === 'stopped') this.#startedCount = 0
    if (now === 'playing') {
      this.#failures = 0
      if (before === 'playing') void this.goPlay()
    }
    if (now !== 'failed' || vomoRoomPlayModeProvider().state === 'single') return
    const songs = this.value?.musicList.length ?? 0
    if (++this.#failures < songs) void this.startNextPlay()
    else this.#failures = 0
  }

  #play({ id }: VomoMusicItem) {
    void agoraRtcManagerProvider().music.startPlayMusic(VomoScanMusic.urlOf(id))
  }

  #save(playlist: Playlist) {
    this.value = playlist
    StorageUtil.put(listKey(this.#uid), playlist.musicList).catch(reportNotStored)
  }

  get #uid(): number {
    return authenticationUIDProvider().value ?? 0
  }
}
export const vomoMyMusicProvider = VomoMyMusic.provider('vomoMyMusicProvider', { keepAlive: true })

const reportNotStored = (error: unknown) =>
  Logger.error('storage_failed', 'the change of the playlist could not be stored and is lost after a restart', error)

/** Parses one stored song. Returns an empty list if it is invalid, so that the other songs still load. */
function parseSong(song: unknown): VomoMusicItem[] {
  try {
    return [VomoMusicItem.fromJson(song)]
  } catch {
    return []
  }
}
