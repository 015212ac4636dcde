import { type MouseEvent, type PointerEvent, useRef, useState } from 'react'
import { MomentType } from '#/pages/main/sub_pages/dynamic/moment'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { oneFinger } from '#/widgets/one_finger'
import { type CameraPickerState, LONGEST_FILM } from './camera_picker_state'

/** Milliseconds that the user must press the button in video mode before the recording starts. */
const HOLD = 200
/** Distance that the finger must move up during a recording to double the zoom, as a part of the screen height. */
const STEP = 1 / 14

interface Props {
  camera: CameraPickerState
  onZoom: (times: number, isStart?: boolean) => void
}

/** Shutter button. A tap takes a picture. In video mode, it records while the user holds it, for at most 15 seconds. */
export function CaptureButton({ camera, onZoom }: Props) {
  const { captureMode, lens, isRecording } = useWatch(camera)
  const [isDown, setDown] = useState(false)
  const start = useRef({ timer: 0, y: 0 })
  const isFilm = captureMode === MomentType.video

  const down = ({ currentTarget, pointerId, clientY }: PointerEvent<HTMLElement>) => {
    setDown(true)
    if (!isFilm) return
    onZoom(1, true)
    currentTarget.setPointerCapture(pointerId)
    start.current = { timer: window.setTimeout(() => camera.startRecordingVideo(), HOLD), y: clientY }
  }
  const move = ({ clientY }: PointerEvent) => {
    if (isRecording) onZoom(1 + (start.current.y - clientY) / (innerHeight * STEP))
  }
  const up = () => {
    setDown(false)
    clearTimeout(start.current.timer)
    void camera.stopRecordingVideo()
  }
  /**
   * Takes a picture. In video mode, it starts or ends the recording, but only for keyboards and screen readers, since
   * they can't hold the button.
   */
  const press = ({ detail }: MouseEvent) => {
    if (!isFilm) void camera.takePicture()
    else if (!detail) void (isRecording ? camera.stopRecordingVideo() : camera.startRecordingVideo())
  }
  return (
    <button
      disabled={!lens}
      aria-label={tr('shooting button')}
      className="size-82 touch-none rounded-full border-3 border-white p-8 transition-[padding] active:opacity-100 disabled:opacity-60"
      {...oneFinger(down, move, up)}
      onContextMenu={(event) => event.preventDefault()}
      onClick={press}
    >
      <i
        className={`block size-full rounded-full bg-white transition-[scale] duration-100 ${isDown ? 'scale-75' : ''}`}
      />
      {isRecording && (
        <svg aria-hidden viewBox="0 0 82 82" className="absolute -inset-3 -rotate-90">
          <circle
            cx="41"
            cy="41"
            r="39"
            pathLength="1"
            strokeDasharray="1"
            className="fill-none stroke-3 stroke-main-primary"
          >
            <animate attributeName="stroke-dashoffset" from="1" to="0" dur={`${LONGEST_FILM}ms`} fill="freeze" />
          </circle>
        </svg>
      )}
    </button>
  )
}
