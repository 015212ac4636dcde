import { MomentType } from '#/pages/main/sub_pages/dynamic/moment'
import { uploadMedia } from '#/pages/main/sub_pages/dynamic/upload_media'
import { lifecycle } from '#/platform/lifecycle'
import { camera } from '#/platform/media/camera'
import { Lens, type LensInfo } from '#/platform/media/lens'
import { tilt } from '#/platform/media/tilt'
import { isNative } from '#/platform/native'
import { router } from '#/router/app_router'
import { NewDynamicPublicPageRoute } from '#/router/routes'
import { StateObject } from '#/state/state_object'
import { Logger } from '#/utils/logger/logger'
import { tr } from '#/utils/translate'
import { wait } from '#/utils/wait'
import { showAssetPicker } from '#/widgets/pictures/picture_picker'
import { showCenterToast } from '#/widgets/vomo_toast'
import { CameraPickerViewer } from './camera_picker_viewer'

/** In which order the button goes through them, where there is a light. */
const flashModes = ['off', 'always', 'torch'] as const
export type FlashMode = (typeof flashModes)[number]

export interface CameraPickerData {
  /** None until it is open, and while the application is in the background. */
  readonly lens?: Lens | undefined
  /** What comes of a capture: a `MomentType`. */
  readonly captureMode: number
  /** From the touch until the user has decided about what was taken. */
  readonly captureBusy: boolean
  readonly isRecording: boolean
  readonly permissionDenied: boolean
  /** No camera could be had. */
  readonly hasFailed: boolean
  readonly flash: FlashMode
}

/** Milliseconds. */
export const LONGEST_FILM = 15_000
const SHORTEST_FILM = 1000
/** Between the two pictures of a pair, for the user to look into the other camera. */
const TURN = 1000
/** For the light to reach what is taken. */
const FLASH = 300

/** The camera with which a moment is taken. Its light is on only as long as its page is on the screen. */
export class CameraPickerState extends StateObject<CameraPickerData> {
  cameras: readonly LensInfo[] = []
  #open: Lens | undefined
  #film: { readonly start: number; readonly end: () => Promise<Blob> } | undefined
  #cancelLimit = () => {}
  /** Of the newest opening. Older ones give up. */
  #turn = 0
  #isOpening = false
  #quarters = 0

  constructor(readonly invitationId: number) {
    super()
  }

  build(): CameraPickerData {
    this.after(0, () => void this.initCameras())
    this.onDispose(() => this.#close())
    this.onDispose(
      lifecycle.listen((step) => {
        if (step === 'inactive') this.#leave()
        if (step === 'resumed') this.#comeBack()
      }),
    )
    this.onDispose(
      tilt.listen((quarters) => {
        this.#quarters = quarters
      }),
    )
    this.onDispose(router.listen(() => (isOnScreen() ? this.#comeBack() : this.#leave())))
    const captureMode = MomentType.picture
    return {
      captureMode,
      captureBusy: false,
      isRecording: false,
      permissionDenied: false,
      hasFailed: false,
      flash: 'off',
    }
  }

  #set(change: Partial<CameraPickerData>) {
    if (!this.isDisposed) this.state = { ...this.state, ...change }
  }

  #close() {
    this.#turn++
    this.#isOpening = false
    this.#cancelLimit()
    this.#film = undefined
    this.#open?.close()
  }

  #leave() {
    this.#close()
    this.#set({ lens: undefined, isRecording: false })
  }

  #comeBack() {
    if (!this.state.lens && !this.#isOpening && !this.state.permissionDenied && isOnScreen()) void this.initCameras()
  }

  /** Opens a camera, by default the one that was open last; that one too when the other can't be had. A phone opens one at a time. */
  async initCameras(wanted = this.#open?.info): Promise<void> {
    const last = this.#open?.info
    this.#leave()
    const turn = this.#turn
    this.#isOpening = true
    try {
      const orElse = (next: (error: unknown) => Promise<Lens>) => (error: unknown) => {
        if (isDenied(error) || turn !== this.#turn) throw error
        return next(error)
      }
      const lens = await Lens.open(wanted)
        .catch(orElse(() => Lens.open(wanted))) // some phones are slow to let the other one go
        .catch(
          orElse((error) => {
            if (!last) throw error
            showCenterToast(tr('Load failed'))
            return Lens.open(last)
          }),
        )
      if (turn !== this.#turn) return lens.close()
      this.#open = lens
      this.cameras = await Lens.list()
      await lens.hear(this.state.captureMode === MomentType.video)
      if (turn === this.#turn) this.#set({ lens, permissionDenied: false, hasFailed: false, flash: 'off' })
    } catch (error) {
      if (turn !== this.#turn) return
      Logger.user('camera_failed', 'initCameras', error)
      const permissionDenied = isDenied(error)
      this.#set({ permissionDenied, hasFailed: !permissionDenied })
    } finally {
      if (turn === this.#turn) this.#isOpening = false
    }
  }

  /** Leads to where the user can change their mind. A browser asks once more. */
  async openSettings(): Promise<void> {
    this.#set({ permissionDenied: false })
    if (isNative) await camera.openSettings()
    else await this.initCameras()
  }

  get nextCameraDescription(): LensInfo | undefined {
    const index = this.cameras.findIndex(({ deviceId }) => deviceId === this.#open?.info.deviceId)
    return this.cameras[(index + 1) % this.cameras.length]
  }

  async switchCameras(): Promise<void> {
    if (!this.state.captureBusy) await this.#turnRound()
  }

  async #turnRound(): Promise<void> {
    if (!this.#film && this.cameras.length > 1) await this.initCameras(this.nextCameraDescription)
  }

  /** A pair begins with what the user sees, and ends with the user. */
  async setCaptureMode(captureMode: number): Promise<void> {
    const { lens, captureBusy, captureMode: before } = this.state
    if (captureBusy || this.#film || captureMode === before) return
    this.#set({ captureMode })
    await lens?.hear(captureMode === MomentType.video)
    if (captureMode === MomentType.pair && lens?.info.facing === 'front') await this.switchCameras()
  }

  async switchFlashesMode(): Promise<void> {
    const { lens, flash: before } = this.state
    const flash = flashModes[(flashModes.indexOf(before) + 1) % flashModes.length]!
    this.#set({ flash })
    await lens?.set({ torch: flash === 'torch' }).catch(() => this.#set({ flash: 'off' }))
  }

  /** Takes a picture or a pair. */
  async takePicture(): Promise<void> {
    const { lens, captureMode, captureBusy } = this.state
    if (!lens || captureBusy || this.#film) return
    this.#set({ captureBusy: true })
    try {
      const pictures = [await this.#shoot(lens)]
      if (captureMode === MomentType.pair) {
        await Promise.all([this.#turnRound(), wait(TURN)])
        const other = this.state.lens
        if (!other) return
        // Without a second camera, the first picture stands alone.
        if (other.info.deviceId === lens.info.deviceId) return await this.#decide(MomentType.picture, pictures)
        pictures.push(await this.#shoot(other))
        await this.#turnRound()
      }
      await this.#decide(captureMode, pictures)
    } catch (error) {
      Logger.user('camera_failed', 'takePicture', error)
      showCenterToast(tr('Load failed'))
    } finally {
      this.#set({ captureBusy: false })
    }
  }

  async #shoot(lens: Lens): Promise<Blob> {
    const isLit = this.state.flash === 'always'
    if (isLit) await Promise.allSettled([lens.set({ torch: true }), wait(FLASH)])
    try {
      return await lens.takePicture(this.#quarters)
    } finally {
      if (isLit) void lens.set({ torch: false }).catch(() => {})
    }
  }

  startRecordingVideo(): void {
    const { lens, captureBusy } = this.state
    if (!lens || captureBusy || this.#film) return
    this.#film = { start: performance.now(), end: lens.film() }
    this.#cancelLimit = this.after(LONGEST_FILM, () => void this.stopRecordingVideo())
    this.#set({ isRecording: true })
  }

  /** A touch too short for a film leaves none. */
  async stopRecordingVideo(): Promise<void> {
    const film = this.#film
    if (!film) return
    this.#film = undefined
    this.#cancelLimit()
    const isTooShort = performance.now() - film.start < SHORTEST_FILM
    this.#set({ isRecording: false, captureBusy: !isTooShort })
    try {
      const taken = await film.end()
      if (!isTooShort) await this.#decide(MomentType.video, [taken])
    } catch (error) {
      Logger.user('camera_failed', 'stopRecordingVideo', error)
      void this.initCameras()
    } finally {
      this.#set({ captureBusy: false })
    }
  }

  /** Takes a picture or film from the album instead. */
  async chooseFromAlbum(): Promise<void> {
    const [file] = await showAssetPicker(1, true)
    const [address] = (file && (await uploadMedia([file], SCENE))) ?? []
    if (address) this.#compose(file!.type.startsWith('video') ? MomentType.video : MomentType.picture, address)
  }

  /** Shows what was taken. The user goes on with it, or back to the camera. */
  async #decide(type: number, files: readonly Blob[]) {
    const material = await router.push<string>(<CameraPickerViewer type={type} files={files} />)
    if (material) this.#compose(type, material)
  }

  #compose(type: number, fileUrl: string) {
    if (!this.isDisposed)
      void router.replace(NewDynamicPublicPageRoute({ fileUrl, type, invitationId: this.invitationId }))
  }
}
export const cameraPickerStateProvider = CameraPickerState.provider('cameraPickerStateProvider')

/** In the traffic statistics. */
const SCENE = 'dynamic_map_upload'

/** The pages that show what was taken have no location of their own. */
const isOnScreen = () => router.currentRoutePath === 'dynamic-camera'

const isDenied = (error: unknown) => (error as Error).name === 'NotAllowedError'
