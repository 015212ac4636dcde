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

/**
 * Flash modes, in the order of the flash button. With `always`, the light is only on while a picture is taken; with
 * `torch`, all the time.
 */
const flashModes = ['off', 'always', 'torch'] as const
export type FlashMode = (typeof flashModes)[number]

export interface CameraPickerData {
  /** The open camera. Undefined while one is being opened, after a failure, and while the page is hidden. */
  readonly lens?: Lens | undefined
  /** Mode that the user has chosen, one of `MomentType`: picture, video or pair of pictures. */
  readonly captureMode: number
  /** True while a picture is taken, and after a picture or video until the user has closed its preview. */
  readonly captureBusy: boolean
  readonly isRecording: boolean
  readonly permissionDenied: boolean
  /** True if opening a camera has failed, unless the reason is a missing permission (`permissionDenied`). */
  readonly hasFailed: boolean
  readonly flash: FlashMode
}

/** Longest video, in milliseconds. The recording ends automatically then. */
export const LONGEST_FILM = 15_000
/** Shortest video, in milliseconds. A shorter recording is discarded. */
const SHORTEST_FILM = 1000
/**
 * Shortest time between the two pictures of a pair, in milliseconds, so that the user can look into the other camera.
 */
const PAIR_PAUSE = 1000
/** Milliseconds from switching on the flash until the picture is taken, since the light needs this time. */
const FLASH_DELAY = 300

/** State of the camera page. Closes the camera while the page or the application is hidden, and then opens it again. */
export class CameraPickerState extends StateObject<CameraPickerData> {
  cameras: readonly LensInfo[] = []
  #open: Lens | undefined
  #film: { readonly start: number; readonly end: () => Promise<Blob> } | undefined
  #cancelLimit = () => {}
  /**
   * Number of the latest attempt to open a camera. An older attempt that sees a newer number closes its camera again.
   */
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
   * Closes the open camera, since a phone can only open one at a time, and opens `wanted`: by default the same one
   * again, or at first the back camera. If `wanted` fails twice, the previous camera is opened again.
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
   * Opens the phone's settings, where the user can allow the camera. In a browser, it opens the camera again instead,
   * so that the browser asks for the permission.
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

  /**
   * Changes the mode, unless a picture or video is being taken. A pair must start with the back camera, so this
   * switches from the front camera to the next one.
   */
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

  /**
   * Takes a picture and shows the preview. For a pair, it takes the second picture with the next camera. If that can't
   * be opened, the preview shows the first picture alone.
   */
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

  /** Ends the recording and shows a preview of the video. A video of less than a second is discarded. */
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

  /** Lets the user choose a picture or video from the album, uploads it, and opens the form for the new post. */
  async chooseFromAlbum(): Promise<void> {
    const [file] = await showAssetPicker(1, true)
    const [address] = (file && (await uploadMedia([file], SCENE))) ?? []
    if (address) this.#compose(file!.type.startsWith('video') ? MomentType.video : MomentType.picture, address)
  }

  /** Shows a preview, which uploads the files when the user accepts them. Then opens the form for the new post. */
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

/** Purpose of these uploads. It determines the size of photos, and is a label in the traffic statistics. */
const SCENE = 'dynamic_map_upload'

/** Returns whether the camera page is open on top. That includes its preview, which has no path of its own. */
const isOnScreen = () => router.currentRoutePath === 'dynamic-camera'

const isDenied = (error: unknown) => (error as Error).name === 'NotAllowedError'
