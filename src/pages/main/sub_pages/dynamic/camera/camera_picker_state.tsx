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

/** Modes of the flash, in the order in which the flash button steps through them. */
const flashModes = ['off', 'always', 'torch'] as const
export type FlashMode = (typeof flashModes)[number]

export interface CameraPickerData {
  /** The open camera. Undefined until it has opened, and while the page can't be seen. */
  readonly lens?: Lens | undefined
  /** A `MomentType`: picture, video or pair. */
  readonly captureMode: number
  /** True from the capture of a picture or video until the user has accepted or discarded it. */
  readonly captureBusy: boolean
  readonly isRecording: boolean
  readonly permissionDenied: boolean
  /** True if no camera could be opened, although the user allows it. */
  readonly hasFailed: boolean
  readonly flash: FlashMode
}

/** Longest and shortest video, in milliseconds. */
export const LONGEST_FILM = 15_000
const SHORTEST_FILM = 1000
/** Pause between the two pictures of a pair, in milliseconds. The user needs it to look into the other camera. */
const PAIR_PAUSE = 1000
/** Time that the light needs before the picture is taken, in milliseconds. */
const FLASH_DELAY = 300

/** State of the camera page. The camera is closed while the page can't be seen, which also switches its light off. */
export class CameraPickerState extends StateObject<CameraPickerData> {
  cameras: readonly LensInfo[] = []
  #open: Lens | undefined
  #film: { readonly start: number; readonly end: () => Promise<Blob> } | undefined
  #cancelLimit = () => {}
  /** Number of the latest attempt to open a camera. An older attempt stops when it sees a newer number. */
  #attempt = 0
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
        if (step === 'resumed') this.#reopen()
      }),
    )
    this.onDispose(
      tilt.listen((quarters) => {
        this.#quarters = quarters
      }),
    )
    this.onDispose(router.listen(() => (isOnScreen() ? this.#reopen() : this.#leave())))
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
    this.#attempt++
    this.#isOpening = false
    this.#cancelLimit()
    this.#film = undefined
    this.#open?.close()
  }

  #leave() {
    this.#close()
    this.#set({ lens: undefined, isRecording: false })
  }

  #reopen() {
    if (!this.state.lens && !this.#isOpening && !this.state.permissionDenied && isOnScreen()) void this.initCameras()
  }

  /**
   * Opens a camera, by default the last one. If that fails, the last one is opened again. The open camera is closed
   * first, since a phone can only open one at a time.
   */
  async initCameras(wanted = this.#open?.info): Promise<void> {
    const last = this.#open?.info
    this.#leave()
    const attempt = this.#attempt
    this.#isOpening = true
    try {
      const orElse = (next: (error: unknown) => Promise<Lens>) => (error: unknown) => {
        if (isDenied(error) || attempt !== this.#attempt) throw error
        return next(error)
      }
      const lens = await Lens.open(wanted)
        .catch(orElse(() => Lens.open(wanted))) // try again: some phones release the other camera late
        .catch(
          orElse((error) => {
            if (!last) throw error
            showCenterToast(tr('Load failed'))
            return Lens.open(last)
          }),
        )
      if (attempt !== this.#attempt) return lens.close()
      this.#open = lens
      this.cameras = await Lens.list()
      await lens.setMicrophone(this.state.captureMode === MomentType.video)
      if (attempt === this.#attempt) this.#set({ lens, permissionDenied: false, hasFailed: false, flash: 'off' })
    } catch (error) {
      if (attempt !== this.#attempt) return
      Logger.user('camera_failed', 'Opening a camera failed', error)
      const permissionDenied = isDenied(error)
      this.#set({ permissionDenied, hasFailed: !permissionDenied })
    } finally {
      if (attempt === this.#attempt) this.#isOpening = false
    }
  }

  /**
   * Opens the settings of the phone, where the user can allow the camera. A browser asks for the permission again
   * instead.
   */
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
    if (!this.state.captureBusy) await this.#openNextCamera()
  }

  async #openNextCamera(): Promise<void> {
    if (!this.#film && this.cameras.length > 1) await this.initCameras(this.nextCameraDescription)
  }

  /** Changes the mode. A pair starts with the back camera, so the front camera is replaced. */
  async setCaptureMode(captureMode: number): Promise<void> {
    const { lens, captureBusy, captureMode: before } = this.state
    if (captureBusy || this.#film || captureMode === before) return
    this.#set({ captureMode })
    await lens?.setMicrophone(captureMode === MomentType.video)
    if (captureMode === MomentType.pair && lens?.info.facing === 'front') await this.switchCameras()
  }

  async switchFlashesMode(): Promise<void> {
    const { lens, flash: before } = this.state
    const flash = flashModes[(flashModes.indexOf(before) + 1) % flashModes.length]!
    this.#set({ flash })
    await lens?.set({ torch: flash === 'torch' }).catch(() => this.#set({ flash: 'off' }))
  }

  /** Takes a picture. For a pair, it then switches to the other camera and takes the second one. */
  async takePicture(): Promise<void> {
    const { lens, captureMode, captureBusy } = this.state
    if (!lens || captureBusy || this.#film) return
    this.#set({ captureBusy: true })
    try {
      const pictures = [await this.#shoot(lens)]
      if (captureMode === MomentType.pair) {
        await Promise.all([this.#openNextCamera(), wait(PAIR_PAUSE)])
        const other = this.state.lens
        if (!other) return
        // There is no other camera, or it couldn't be opened: use the first picture alone.
        if (other.info.deviceId === lens.info.deviceId) return await this.#showPreview(MomentType.picture, pictures)
        pictures.push(await this.#shoot(other))
        await this.#openNextCamera()
      }
      await this.#showPreview(captureMode, pictures)
    } catch (error) {
      Logger.user('camera_failed', 'Taking a picture failed', error)
      showCenterToast(tr('Load failed'))
    } finally {
      this.#set({ captureBusy: false })
    }
  }

  async #shoot(lens: Lens): Promise<Blob> {
    const isLit = this.state.flash === 'always'
    if (isLit) await Promise.allSettled([lens.set({ torch: true }), wait(FLASH_DELAY)])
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

  /** Ends the recording and shows the video. A video of less than a second is discarded. */
  async stopRecordingVideo(): Promise<void> {
    const film = this.#film
    if (!film) return
    this.#film = undefined
    this.#cancelLimit()
    const isTooShort = performance.now() - film.start < SHORTEST_FILM
    this.#set({ isRecording: false, captureBusy: !isTooShort })
    try {
      const taken = await film.end()
      if (!isTooShort) await this.#showPreview(MomentType.video, [taken])
    } catch (error) {
      Logger.user('camera_failed', 'Recording a video failed', error)
      void this.initCameras()
    } finally {
      this.#set({ captureBusy: false })
    }
  }

  /** Lets the user post a picture or video from the album instead of a new one. */
  async chooseFromAlbum(): Promise<void> {
    const [file] = await showAssetPicker(1, true)
    const [address] = (file && (await uploadMedia([file], SCENE))) ?? []
    if (address) this.#compose(file!.type.startsWith('video') ? MomentType.video : MomentType.picture, address)
  }

  /** Shows a preview. If the user accepts it, the files are uploaded and the form for the new moment opens. */
  async #showPreview(type: number, files: readonly Blob[]) {
    const material = await router.push<string>(<CameraPickerViewer type={type} files={files} />)
    if (material) this.#compose(type, material)
  }

  #compose(type: number, fileUrl: string) {
    if (!this.isDisposed)
      void router.replace(NewDynamicPublicPageRoute({ fileUrl, type, invitationId: this.invitationId }))
  }
}
export const cameraPickerStateProvider = CameraPickerState.provider('cameraPickerStateProvider')

/** Name of these uploads in the traffic statistics. */
const SCENE = 'dynamic_map_upload'

/** Also true while the preview covers the camera, since the preview has no path of its own. */
const isOnScreen = () => router.currentRoutePath === 'dynamic-camera'

const isDenied = (error: unknown) => (error as Error).name === 'NotAllowedError'
