import '#/services/http/api_client'
import { VomoMusicItem, vomoMyMusicProvider } from '#/pages/room/voice_room/widgets/music/vomo_my_music'
import { VomoScanMusic } from '#/platform/media/scan_music'
import { RoomApi } from '#/services/api/room_api'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { vomoRoomPlayStatusProvider } from '#/services/room_manager/rtc/room_music'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'

/** Everybody who speaks hums a steady tone. */
let hum: OscillatorNode | undefined
const studio = new AudioContext()
const recordings: MediaStreamTrack[] = []
let isCalling = false
navigator.mediaDevices.getUserMedia = async () => {
  if (isCalling) throw new Error('The phone needs the microphone')
  hum = studio.createOscillator()
  const line = studio.createMediaStreamDestination()
  hum.connect(line)
  hum.start()
  recordings.push(...line.stream.getTracks())
  return line.stream
}

const lines: RTCPeerConnection[] = []
globalThis.RTCPeerConnection = class extends RTCPeerConnection {
  constructor() {
    super()
    lines.push(this)
  }
}
/** What a lost network does to the sound, after a while. */
function cutLines() {
  for (const line of lines.splice(0)) {
    line.close()
    Object.defineProperty(line, 'connectionState', { value: 'failed' })
    line.dispatchEvent(new Event('connectionstatechange'))
  }
}

const mixers: AudioContext[] = []
globalThis.AudioContext = class extends AudioContext {
  constructor() {
    super()
    mixers.push(this)
  }
}
/** What still records, mixes or is on the line. */
const leftovers = () =>
  recordings.filter(({ readyState }) => readyState === 'live').length +
  mixers.filter(({ state }) => state !== 'closed').length +
  lines.filter(({ signalingState }) => signalingState !== 'closed').length

/** What this window plays, measured all the time. */
const meters = new Map<MediaStream, AnalyserNode>()
const sounds: HTMLAudioElement[] = []
globalThis.Audio = class extends Audio {
  constructor(url?: string) {
    super(url)
    sounds.push(this)
  }
}
const wave = new Float32Array(256)
function isLoud({ srcObject, muted, paused }: HTMLAudioElement): boolean {
  if (!(srcObject instanceof MediaStream) || muted || paused) return false
  let meter = meters.get(srcObject)
  if (!meter) {
    meter = new AnalyserNode(studio, { fftSize: wave.length })
    studio.createMediaStreamSource(srcObject).connect(meter)
    meters.set(srcObject, meter)
  }
  meter.getFloatTimeDomainData(wave)
  return Math.max(...wave) > 0.05
}
const heard = { first: 0, last: 0 }
setInterval(() => {
  if (!sounds.some(isLoud)) return
  const now = Date.now()
  if (now - heard.last > 100) heard.first = now
  heard.last = now
}, 5)

/** A song of one second, with one loud note. */
function song(): string {
  const samples = Int16Array.from({ length: 8000 }, (_, i) => 20_000 * Math.sin(i / 3))
  const [size, form] = [samples.byteLength, [0x10001, 8000, 16_000, 0x100002]]
  const head = ['RIFF', size + 36, 'WAVEfmt ', 16, ...form, 'data', size]
  const parts = head.map((part) => (typeof part === 'string' ? part : Uint32Array.of(part)))
  return URL.createObjectURL(new Blob([...parts, samples], { type: 'audio/wav' }))
}

const manager = roomManagerProvider()
const seats = () => roomMicDataListProvider(manager.currentRoomID)
const mySeat = () => seats().findMicById(authenticationUIDProvider().value)!.position

const voice = {
  /** When the sound that was heard last began and ended. */
  heard,
  isHearing: () => Date.now() - heard.last < 100,
  cutLines,
  leftovers,
  enter: (roomId: string) => manager.tryEnterRoom(roomId),
  leave: () => manager.leaveRoom(),
  sit: () => seats().upMicLeisureMic(),
  stand: () => RoomApi.downMic(manager.currentRoomID, mySeat()),
  mute: () => RoomApi.muteMic(manager.currentRoomID, mySeat()),
  hush: () => hum?.stop(),
  /** The phone takes the microphone for a call, and gives it back. */
  takeCall() {
    isCalling = true
    for (const track of recordings) {
      track.stop()
      track.dispatchEvent(new Event('ended'))
    }
  },
  endCall() {
    isCalling = false
  },
  /** Has a song in the playlist, and plays it. */
  async playSong() {
    VomoScanMusic.addressOf = async () => song()
    const item = new VomoMusicItem({ id: '1', name: 'Song.wav', url: 'Music/Song.wav', duration: 1000 })
    await vomoMyMusicProvider().add([item])
    await vomoMyMusicProvider().startPlay(0)
  },
  resume: () => vomoMyMusicProvider().playOrPause(),
  playStatus: vomoRoomPlayStatusProvider(),
  unmute: () => RoomApi.unMuteMic(manager.currentRoomID, mySeat()),
}
declare global {
  interface Window {
    voice: typeof voice
  }
}
window.voice = voice
