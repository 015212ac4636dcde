/*
 * Lays out the camera page around the state object `camera`: the preview or an error panel, the
 * buttons on top, the row of modes and the shutter. `useWatch` supplies the values to draw, and
 * most actions go back as calls on `camera`. Zooming is different: the pinch on the preview and
 * the upward drag on the shutter both call `zoomTo`, which sets the zoom on the lens directly. The
 * preview is keyed by the device id, so its focus point and tracked fingers start afresh when
 * another camera takes over.
 */
import { useRef } from 'react'
import { MomentType } from '#/pages/main/sub_pages/dynamic/moment'
import { usePage } from '#/router/page_stack'
import { useWatch } from '#/state/use_state_object'
import { clamp } from '#/utils/numbers'
import { type Text, tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { cameraPickerStateProvider, type FlashMode } from './camera_picker_state'
import { CameraPreview } from './camera_preview'
import { CaptureButton } from './capture_button'

/**
 * The order here is the order of the radio buttons after the album button. The names are keys for
 * `tr`, translated while rendering.
 */
const modes: readonly [mode: number, name: Text][] = [
  [MomentType.picture, 'Photo'],
  [MomentType.video, 'Film'],
  [MomentType.pair, 'Real'],
]

/** Camera page for a new post. `invitationId` is the id of the post that it replies to, or 0 if it isn't a reply. */
export function VomoDynamicCameraPage({ invitationId }: { invitationId: number }) {
  const page = usePage()
  const camera = cameraPickerStateProvider(invitationId)
  const { lens, captureMode, captureBusy, isRecording, permissionDenied, hasFailed, flash } = useWatch(camera)
  // Zoom of the lens when the current gesture began. It is a ref because it has to survive the
  // renders during a gesture and is never drawn itself.
  const pinchStartZoom = useRef(1)
  // `times` multiplies the zoom from the start of the gesture, not the current one. Otherwise the
  // factors of successive move events would compound.
  const zoomTo = (times: number, isStart = false) => {
    const range = lens?.abilities.zoom
    // Without a lens, without a zoom ability or with a range of a single value, there is nothing
    // to change.
    if (!range || range.min === range.max) return
    // Both gestures begin with `times` = 1 and `isStart`, which stores the base for the calls that
    // follow.
    if (isStart) pinchStartZoom.current = lens.zoom
    // In a range from 1 to 4, a gesture that began at zoom 2 gives 3 for `times` = 1.5 and stops
    // at 4 for `times` = 3. Zero or negative factors, which a tight pinch or a downward drag can
    // produce, end at the minimum.
    const zoom = clamp(pinchStartZoom.current * times, range.min, range.max)
    // Move events that leave the zoom unchanged, such as those beyond the end of the range, send
    // nothing to the lens. A rejected change is dropped, and the next move computes the zoom anew
    // from the stored base.
    if (zoom !== lens.zoom) void lens.set({ zoom }).catch(() => {})
  }
  // Names the target in the label of the rotation button, which appears only outside a recording
  // and outside the pair mode, with a lens and more than one camera.
  const next = camera.nextCameraDescription
  // The error panel needs a missing lens as well as a reported problem, so plain loading shows
  // neither it nor the preview. A denied permission takes precedence over a failure and leads to
  // the settings instead of another start. In the bottom grid, the empty first cell keeps the
  // shutter in the middle column whether or not the rotation button is there.
  return (
    <div className="flex size-full flex-col bg-black text-white">
      <div className="relative min-h-0 grow">
        {lens && (
          <CameraPreview
            key={lens.info.deviceId}
            lens={lens}
            onZoom={zoomTo}
            onSwitch={() => void camera.switchCameras()}
          />
        )}
        {!lens && (permissionDenied || hasFailed) && (
          <div className="flex size-full flex-col items-center justify-center gap-16 px-32 text-center sp-15">
            {permissionDenied ? tr('Permission denied') : tr('Load failed')}
            <button
              className="h-40 rounded-w-20 bg-white/10 px-24"
              onClick={() => void (permissionDenied ? camera.openSettings() : camera.initCameras())}
            >
              {permissionDenied ? tr('Please go to Settings') : tr('refresh')}
            </button>
          </div>
        )}
        {!isRecording && (
          <div className="absolute inset-x-0 top-0 flex items-start justify-between px-16 pt-safe">
            <VomoIconButton
              icon="assets/images/ic_outline_close.webp"
              label={tr('Close')}
              className="mt-12 size-32"
              isTinted
              onClick={() => page.close()}
            />
            <div className="mt-12 flex flex-col items-end gap-16">
              {lens?.abilities.torch && <FlashButton flash={flash} onClick={() => void camera.switchFlashesMode()} />}
              {captureMode === MomentType.pair && (
                <p className="flex size-108 flex-col items-center justify-center gap-5 rounded-w-20 bg-white/10 px-8 text-center sp-13">
                  <AssetGenImage src="assets/images/real_avatar.webp" className="size-42" />
                  {tr('Selfie camera')}
                </p>
              )}
            </div>
          </div>
        )}
        <p
          className={`absolute inset-x-0 bottom-16 text-center text-shadow-sm/60 transition-opacity duration-200 sp-15 ${isRecording ? 'opacity-0' : ''}`}
        >
          {tr(captureMode === MomentType.video ? 'Long press to record video.' : 'Tap to take photo.')}
        </p>
      </div>
      <footer className="shrink-0 pb-safe">
        <div role="radiogroup" aria-label={tr('Camera')} className="flex justify-between px-20 py-10 sp-15">
          <button className="reach" disabled={captureBusy || isRecording} onClick={() => void camera.chooseFromAlbum()}>
            {tr('Album')}
          </button>
          {modes.map(([mode, name]) => (
            <button
              key={mode}
              role="radio"
              aria-checked={mode === captureMode}
              className="reach aria-checked:text-[#fff44d]"
              onClick={() => void camera.setCaptureMode(mode)}
            >
              {tr(name)}
            </button>
          ))}
        </div>
        <div className="grid h-110 grid-cols-3 items-center justify-items-center">
          <i />
          <CaptureButton camera={camera} onZoom={zoomTo} />
          {lens && next && !isRecording && camera.cameras.length > 1 && captureMode !== MomentType.pair && (
            <VomoIconButton
              icon="assets/images/ic_outline_rotation.webp"
              label={tr('Switch to the {} camera', tr(next.facing))}
              className="size-32"
              isTinted
              onClick={() => void camera.switchCameras()}
            />
          )}
        </div>
      </footer>
    </div>
  )
}

/**
 * Button that changes the flash mode. Its icon is crossed out while the flash is off, and has a ring while the light
 * stays on.
 */
const FlashButton = ({ flash, onClick }: { flash: FlashMode; onClick: () => void }) => (
  <button aria-label={tr('Flash mode: {}', tr(flash))} className="reach size-32" onClick={onClick}>
    <svg aria-hidden viewBox="0 0 24 24" className="size-full fill-current stroke-current">
      <path d="M13 3 6 13h5l-1 8 7-11h-5z" className={flash === 'off' ? 'opacity-60' : 'text-[#fff44d]'} />
      {flash === 'off' && <path d="m4 4 16 16" className="stroke-2" />}
      {flash === 'torch' && <circle cx="12" cy="12" r="11" className="fill-none stroke-[#fff44d]" />}
    </svg>
  </button>
)
