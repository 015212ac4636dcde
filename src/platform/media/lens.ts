/** Features of a camera that are missing in the types of TypeScript. */
interface Abilities {
  readonly focusMode?: readonly string[]
  readonly exposureMode?: readonly string[]
  readonly exposureCompensation?: Range
  readonly zoom?: Range
  readonly torch?: boolean
}
interface Range {
  readonly min: number
  readonly max: number
  readonly step?: number
}
interface LensSettings {
  zoom?: number
  torch?: boolean
  pointsOfInterest?: readonly { readonly x: number; readonly y: number }[]
  focusMode?: string
  exposureMode?: string
  exposureCompensation?: number
}

export interface LensInfo {
  readonly deviceId: string
  readonly facing: 'front' | 'back' | 'external'
}

/** The preferred resolution: sharp on every phone, but quick to start and to upload. */
const size = { width: { ideal: 1920 }, height: { ideal: 1080 } }
const QUALITY = 0.92
const BITRATES = { videoBitsPerSecond: 5_000_000, audioBitsPerSecond: 128_000 }
/** Video formats, of which the first supported one is used. H.264 plays everywhere. */
const formats = [
  'video/mp4;codecs=avc1.42E01E,mp4a.40.2',
  'video/mp4;codecs=avc1.42E01E,opus',
  'video/mp4;codecs=avc1',
  'video/mp4',
  'video/webm;codecs=vp8,opus',
  'video/webm',
]

function facingOf(label: string): LensInfo['facing'] {
  if (/front|user|selfie/i.test(label)) return 'front'
  return /back|rear|environment/i.test(label) ? 'back' : 'external'
}

/**
 * An open camera, which shows its live picture in `view`, takes pictures and records videos. Call `close` after use.
 */
export class Lens {
  /** Element with the live picture. */
  readonly view = document.createElement('video')
  readonly #track: MediaStreamTrack
  #settings: LensSettings = {}
  #sound: MediaStreamTrack | undefined
  #isClosed = false

  private constructor(
    stream: MediaStream,
    readonly info: LensInfo,
  ) {
    this.#track = stream.getVideoTracks()[0]!
    Object.assign(this.view, { srcObject: stream, muted: true, playsInline: true })
  }

  /** Opens a camera, by default the one on the back. Rejects if the user doesn't allow it, or there is none. */
  static async open(wanted?: LensInfo): Promise<Lens> {
    const which = wanted ? { deviceId: { exact: wanted.deviceId } } : { facingMode: 'environment' }
    const stream = await navigator.mediaDevices.getUserMedia({ video: { ...which, ...size } })
    const [track] = stream.getVideoTracks()
    const { deviceId = '', facingMode } = track!.getSettings()
    const known = { user: 'front', environment: 'back' } as const
    const facing = known[facingMode as keyof typeof known] ?? facingOf(track!.label)
    const lens = new Lens(stream, { deviceId, facing })
    await lens.view.play().catch((error) => {
      lens.close()
      throw error
    })
    return lens
  }

  /**
   * Returns all cameras. Until the user has allowed the camera, browsers hide the names, and `facing` is always
   * "external".
   */
  static async list(): Promise<readonly LensInfo[]> {
    const devices = await navigator.mediaDevices.enumerateDevices()
    return devices
      .filter(({ kind }) => kind === 'videoinput')
      .map(({ deviceId, label }) => ({ deviceId, facing: facingOf(label) }))
  }

  get abilities(): Abilities {
    return (this.#track.getCapabilities?.() ?? {}) as Abilities
  }

  get zoom(): number {
    return this.#settings.zoom ?? 1
  }

  /**
   * Changes some settings, and keeps the earlier ones. All are sent each time, since `applyConstraints` resets those
   * that are missing.
   */
  async set(settings: LensSettings): Promise<void> {
    const before = this.#settings
    const all = { ...before, ...settings }
    this.#settings = all
    try {
      await this.#track.applyConstraints({ advanced: [all as MediaTrackConstraintSet] })
    } catch (error) {
      if (this.#settings === all) this.#settings = before
      throw error
    }
  }

  /** Takes a picture and turns it upright. `quarters` is the number of quarter turns that `tilt` has reported. */
  async takePicture(quarters = 0): Promise<Blob> {
    const { videoWidth: width, videoHeight: height } = this.view
    const canvas = document.createElement('canvas')
    Object.assign(canvas, quarters % 2 ? { width: height, height: width } : { width, height })
    const context = canvas.getContext('2d')!
    context.translate(canvas.width / 2, canvas.height / 2)
    context.rotate((this.info.facing === 'front' ? -quarters : quarters) * (Math.PI / 2))
    context.drawImage(this.view, -width / 2, -height / 2)
    return new Promise((resolve, reject) =>
      canvas.toBlob(
        (picture) => (picture ? resolve(picture) : reject(new Error('The browser failed to encode the picture'))),
        'image/jpeg',
        QUALITY,
      ),
    )
  }

  /** Turns the microphone for videos on or off. If the user doesn't allow it, videos have no sound. */
  async setMicrophone(isOn: boolean): Promise<void> {
    this.#sound?.stop()
    this.#sound = undefined
    if (!isOn) return
    const sound = await navigator.mediaDevices.getUserMedia({ audio: true }).catch(() => undefined)
    this.#sound = sound?.getAudioTracks()[0]
    if (this.#isClosed) this.close()
  }

  /** Starts to record a video. Call the returned function to stop the recording and get the video. */
  film(): () => Promise<Blob> {
    const tracks = [this.#track, this.#sound].filter((track) => track !== undefined)
    const mimeType = formats.find((format) => MediaRecorder.isTypeSupported(format)) ?? ''
    const recorder = new MediaRecorder(new MediaStream(tracks), { mimeType, ...BITRATES })
    const parts: Blob[] = []
    const film = new Promise<Blob>((resolve, reject) => {
      recorder.ondataavailable = ({ data }) => parts.push(data)
      recorder.onstop = () => resolve(new Blob(parts, { type: recorder.mimeType.split(';')[0]! }))
      recorder.onerror = () => reject(new Error('The recording failed'))
    })
    film.catch(() => {})
    recorder.start()
    return () => {
      if (recorder.state !== 'inactive') recorder.stop()
      return film
    }
  }

  close(): void {
    this.#isClosed = true
    this.#track.stop()
    this.#sound?.stop()
    this.view.srcObject = null
  }
}
