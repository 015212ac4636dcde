import '#/services/http/api_client'
import { envProvider } from '#/config/env'
import { overlay } from '#/overlay/overlay'
import { userSpeakingProvider } from '#/pages/room/voice_room/widgets/mic_area/user_speaking'
import { VomoMusicItem, vomoMyMusicProvider } from '#/pages/room/voice_room/widgets/music/vomo_my_music'
import { VomoScanMusic } from '#/platform/media/scan_music'
import { RoomApi } from '#/services/api/room_api'
import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { agoraRtcManagerProvider } from '#/services/room_manager/rtc/agora_rtc_manager'
import { isSoundBlocked } from '#/services/room_manager/rtc/blocked_sound'
import { vomoRoomPlayStatusProvider } from '#/services/room_manager/rtc/room_music'
import { authenticationUIDProvider } from '#/services/state_manager/authentication_state'
import { agoraDebugPanel } from '#/voice_debug_panel/agora_debug_panel_controller'

/** Uses the official voice package instead of the local engine. */
if (location.search === '?official') envProvider().state = { ...envProvider().state, agoraAppId: '0'.repeat(32) }

/** Replaces the microphone. All users hum a steady tone instead of speaking. */
const studio = new AudioContext()
const hum = studio.createOscillator()
const throat = studio.createGain()
hum.connect(throat)
hum.start()
const recordings: MediaStreamTrack[] = []
let isCalling = false
navigator.mediaDevices.getUserMedia = async () => {
  if (isCalling) throw new Error('The phone needs the microphone')
  const line = studio.createMediaStreamDestination()
  throat.connect(line)
  recordings.push(...line.stream.getTracks())
  return line.stream
}

const lines: RTCPeerConnection[] = []
globalThis.RTCPeerConnection = class extends RTCPeerConnection {
  constructor(configuration?: RTCConfiguration) {
    super(configuration)
    lines.push(this)
  }
}
/** Simulates what a lost network does to the voice connections after a while. */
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
/** Returns the number of recordings, mixers and connections that are still open. */
const leftovers = () =>
  recordings.filter(({ readyState }) => readyState === 'live').length +
  mixers.filter(({ state }) => state !== 'closed').length +
  lines.filter(({ signalingState }) => signalingState !== 'closed').length

/** Measures the volume of what this window plays. */
const meters = new Map<MediaStream, AnalyserNode>()
const sounds = new Set<HTMLMediaElement>()
const { play } = HTMLMediaElement.prototype
let needsTap = false
addEventListener('click', () => (needsTap = false), true)
HTMLMediaElement.prototype.play = function () {
  sounds.add(this)
  return needsTap ? Promise.reject(new DOMException('Tap first', 'NotAllowedError')) : play.call(this)
}
// Scripts can't change the volume, as on iPhones.
Object.defineProperty(HTMLMediaElement.prototype, 'volume', { get: () => 1, set() {} })
const wave = new Float32Array(256)
function isLoud({ srcObject, muted, paused }: HTMLMediaElement): boolean {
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
  if (![...sounds].some(isLoud)) return
  const now = Date.now()
  if (now - heard.last > 100) heard.first = now
  heard.last = now
}, 5)

/** Returns the address of a song that lasts one second and has one loud note. */
function song(): string {
  const samples = Int16Array.from({ length: 8000 }, (_, i) => 20_000 * Math.sin(i / 3))
  const [size, form] = [samples.byteLength, [0x10001, 8000, 16_000, 0x100002]]
  const head = ['RIFF', size + 36, 'WAVEfmt ', 16, ...form, 'data', size]
  const parts = head.map((part) => (typeof part === 'string' ? part : Uint32Array.of(part)))
  return URL.createObjectURL(new Blob([...parts, samples], { type: 'audio/wav' }))
}

agoraDebugPanel.configure(true)
const manager = roomManagerProvider()
const speaking = (uid: number) => {
  const speaking = userSpeakingProvider(uid)
  speaking.listen()
  return speaking
}
const seats = () => roomMicDataListProvider(manager.currentRoomID)
const mySeat = () => seats().findMicById(authenticationUIDProvider().value)!.position

const voice = {
  /** Times at which the latest sound began and ended, in milliseconds. */
  heard,
  isHearing: () => Date.now() - heard.last < 100,
  /** Makes the browser refuse to play sound until the next tap. */
  demandTap() {
    needsTap = true
  },
  isSoundBlocked: () => isSoundBlocked.state,
  cutLines,
  leftovers,
  enter: (roomId: string) => manager.tryEnterRoom(roomId),
  leave: () => manager.leaveRoom(),
  sit: () => seats().upMicLeisureMic(),
  stand: () => RoomApi.downMic(manager.currentRoomID, mySeat()),
  mute: () => RoomApi.muteMic(manager.currentRoomID, mySeat()),
  /** Sets how loud the user hums, from 0 to 1. */
  hum(volume: number) {
    throat.gain.value = volume
  },
  /** Whether the seats show a user as speaking. */
  isShownSpeaking: (uid: number) => speaking(uid).state,
  isAskedToReconnect: () => overlay.state.dialogs.some(({ label }) => label === 'Network Interrupted.'),
  /** Simulates a phone call, which takes the microphone until `endCall`. */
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
  /** Adds a song to the playlist, and plays it. */
  async playSong() {
    VomoScanMusic.urlOf = async () => song()
    const item = new VomoMusicItem({ id: '1', name: 'Song.wav', url: 'Music/Song.wav', duration: 1000 })
    await vomoMyMusicProvider().add([item])
    await vomoMyMusicProvider().startPlay(0)
  },
  resume: () => vomoMyMusicProvider().playOrPause(),
  /** Sets the volume of songs, from 0 to 100. */
  setSongVolume: (volume: number) => agoraRtcManagerProvider().music.setPlayMusicOutVolume(volume),
  playStatus: vomoRoomPlayStatusProvider(),
  /** Returns the events in the voice panel for developers, newest first. */
  events: () => agoraDebugPanel.state.events.map(({ name, message }) => `${name} ${message}`),
  unmute: () => RoomApi.unMuteMic(manager.currentRoomID, mySeat()),
}
declare global {
  interface Window {
    voice: typeof voice
  }
}
window.voice = voice
