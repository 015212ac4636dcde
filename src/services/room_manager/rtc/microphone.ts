import { ownVolume } from '#/platform/media/media_volume'
import { microphonePermission } from '#/platform/media/microphone_permission'
import { Notifier } from '#/state/notifier'
import { afterPaint } from '#/utils/after_paint'
import { tr } from '#/utils/translate'
import { wait } from '#/utils/wait'
import { agoraDebugPanel } from '#/voice_debug_panel/agora_debug_panel_controller'
import { showCenterToast } from '#/widgets/vomo_toast'

/**
 * Why the user isn't heard although they are on an open seat. `unanswered`: the browser is asking them for the
 * microphone. `silent`: nothing can be recorded, since there is no microphone, or a phone call or another program uses
 * it. `refused`: the voice service doesn't accept their voice.
 */
export const microphoneFault = new Notifier<'unanswered' | 'silent' | 'refused' | undefined>(undefined)

/** Records the user's voice and mixes music into it, to send both to a room. It is muted at first. */
export class Microphone {
  #line: ReturnType<typeof openLine> | undefined
  #isOpen = false
  #opening: Promise<void> | undefined

  /**
   * Starts recording and returns the track to send. Until `close`, further calls return the same track. It is silent
   * until a microphone is available, and while muted.
   */
  open(): MediaStreamTrack {
    this.#line ??= openLine()
    this.#line.track.enabled = this.#isOpen
    return this.#line.track
  }

  /** Stops recording the user's voice immediately. */
  close(): void {
    this.#line?.close()
    this.#line = undefined
    microphoneFault.state = undefined // unknown until it is opened again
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
  let isClosed = false
  let isMissing = false
  let voice: MediaStreamTrack | undefined
  const checkVoice = () => {
    if (!isClosed) microphoneFault.state = voice && !voice.muted && context.state === 'running' ? undefined : 'silent'
  }
  // A browser may suspend it until the user taps something or allows the microphone, and during phone calls.
  const resume = () => {
    if (isClosed || context.state === 'running') return
    addEventListener('click', resume, { once: true, capture: true })
    context.resume().catch(() => {})
  }
  resume()
  context.onstatechange = () => {
    resume()
    if (voice) checkVoice()
  }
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
  /**
   * Retries until a microphone is available: another one after a headset was unplugged, the same one after a phone
   * call.
   */
  const record = async (): Promise<MediaStream> => {
    const question = setTimeout(() => {
      if (!isClosed) microphoneFault.state ??= 'unanswered'
    }, 1000)
    try {
      const stream = await navigator.mediaDevices.getUserMedia({ audio: true }).finally(() => clearTimeout(question))
      if (isClosed) return stream
      context.createMediaStreamSource(stream).connect(meter)
      tellState('recording')
      resume()
      isMissing = false
      voice = stream.getTracks()[0]!
      voice.onmute = voice.onunmute = checkVoice
      voice.onended = recordAgain
      if (context.state === 'running') checkVoice()
      else setTimeout(checkVoice, 1000) // it may need a moment to start
      return stream
    } catch (error) {
      if (!isClosed) {
        tellState('failed', error)
        const wasMissing = isMissing
        isMissing = (error as Error).name === 'NotFoundError'
        if (isMissing && !wasMissing) showCenterToast(tr('No microphone was found'))
        checkVoice()
        await wait(2000)
      }
      if (isClosed) throw error
      return record()
    }
  }
  const recordAgain = () => {
    voice = undefined
    checkVoice()
    tellState('stopped', 'by the phone')
    recording = record()
  }
  let recording = record()
  /** If the last microphone is unplugged, Chromium may go on recording silence. Only the list of devices shows it. */
  const checkDevices = async () => {
    if ((await microphonePermission.hasMicrophone()) || isClosed || !voice) return
    voice.stop()
    recordAgain()
  }
  navigator.mediaDevices?.addEventListener('devicechange', checkDevices)
  const wave = new Float32Array(meter.fftSize)
  return {
    track: output.stream.getAudioTracks()[0]!,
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
      isClosed = true
      void context.close()
      tellState('stopped')
      endFollowing()
      navigator.mediaDevices?.removeEventListener('devicechange', checkDevices)
      void recording.then(
        (voice) => voice.getTracks().forEach((track) => track.stop()),
        () => {},
      )
    },
  }
}
