import { ownVolume } from '#/platform/media/media_volume'
import { Notifier } from '#/state/notifier'
import { afterPaint } from '#/utils/after_paint'
import { wait } from '#/utils/wait'
import { agoraDebugPanel } from '#/voice_debug_panel/agora_debug_panel_controller'

/** False while the phone has stopped the recording of the user's voice, for example during a phone call. */
export const isMicrophoneAvailable = new Notifier(true)

/** Records the user's voice and mixes music into it, to send both to a room. It is muted at first. */
export class Microphone {
  #line: ReturnType<typeof openLine> | undefined
  #isOpen = false
  #opening: Promise<void> | undefined

  /**
   * Starts recording and returns the track to send. Until `close`, further calls return the same track. It is
   * silent until `isReady` has resolved, and while muted.
   */
  open(): { readonly track: MediaStreamTrack; readonly isReady: Promise<unknown> } {
    this.#line ??= openLine()
    this.#line.track.enabled = this.#isOpen
    return this.#line
  }

  /** Stops recording the user's voice immediately. */
  close(): void {
    this.#line?.close()
    this.#line = undefined
  }

  /** Mutes immediately. Stays muted even if the microphone is closed and opened again. */
  mute(): void {
    this.#opening = undefined
    this.#send(false)
  }

  /** Unmutes after the next paint, so that the user is never heard while the screen still shows them as muted. */
  async unmute(): Promise<void> {
    if (this.#opening) return
    const opening = afterPaint()
    this.#opening = opening
    await opening
    if (opening === this.#opening) this.#send(true)
  }

  /**
   * Mixes a sound into the user's voice, and plays it to the user, too. Returns a control for its volume, since iPhones
   * ignore the volume of audio elements. Returns undefined if the microphone is closed.
   */
  mix(sound: HTMLMediaElement, volume: number): AudioParam | undefined {
    return this.#line?.mix(sound, volume)
  }

  /** The amplitude of the sound that is sent, from 0 to 1. It is 0 while the user is muted. */
  get level(): number {
    return this.#isOpen ? (this.#line?.level() ?? 0) : 0
  }

  #send(isOpen: boolean) {
    this.#isOpen = isOpen
    agoraDebugPanel.change('audio', { microphone: isOpen ? 'open' : 'muted' })
    if (this.#line) this.#line.track.enabled = isOpen
  }
}

const tellState = (state: 'recording' | 'stopped' | 'failed', reason: unknown = '') =>
  agoraDebugPanel.change('audio', { 'local state': state, 'local reason': `${reason}` })

function openLine() {
  const context = new AudioContext()
  // A browser may suspend it until the user taps something or allows the microphone.
  const resume = () => void context.resume().catch(() => {})
  if (context.state === 'suspended') addEventListener('click', resume, { once: true, capture: true })
  const meter = context.createAnalyser()
  const output = context.createMediaStreamDestination()
  meter.connect(output)
  const ownSound = context.createGain()
  ownSound.connect(context.destination)
  const followVolume = () => {
    ownSound.gain.value = ownVolume.state
  }
  followVolume()
  const endFollowing = ownVolume.listen(followVolume)
  const record = async () => {
    const voice = await navigator.mediaDevices.getUserMedia({ audio: true }).catch((error) => {
      tellState('failed', error)
      throw error
    })
    if (context.state !== 'closed') {
      context.createMediaStreamSource(voice).connect(meter)
      tellState('recording')
    }
    resume()
    isMicrophoneAvailable.state = true
    voice.getTracks()[0]!.onended = () => {
      isMicrophoneAvailable.state = false
      tellState('stopped', 'by the phone')
      recording = recordAgain()
      recording.catch(() => {})
    }
    return voice
  }
  /**
   * Retries until a microphone is available: another one after a headset was unplugged, the same one after a phone
   * call.
   */
  const recordAgain = (): Promise<MediaStream> =>
    record().catch(async (error) => {
      if (context.state === 'closed') throw error
      await wait(2000)
      return recordAgain()
    })
  let recording = record()
  const wave = new Float32Array(meter.fftSize)
  return {
    track: output.stream.getAudioTracks()[0]!,
    isReady: recording,
    mix(sound: HTMLMediaElement, volume: number) {
      const source = new GainNode(context, { gain: volume })
      context.createMediaElementSource(sound).connect(source)
      source.connect(output)
      source.connect(ownSound)
      return source.gain
    },
    level() {
      meter.getFloatTimeDomainData(wave)
      return Math.max(...wave)
    },
    close() {
      void context.close()
      tellState('stopped')
      endFollowing()
      isMicrophoneAvailable.state = true
      void recording.then(
        (voice) => voice.getTracks().forEach((track) => track.stop()),
        () => {},
      )
    },
  }
}
