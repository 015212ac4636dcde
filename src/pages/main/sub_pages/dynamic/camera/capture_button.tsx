import { type MouseEvent, type PointerEvent, useRef, useState } from 'react'
import { MomentType } from '#/pages/main/sub_pages/dynamic/moment'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { oneFinger } from '#/widgets/one_finger'
import { type CameraPickerState, LONGEST_FILM } from './camera_picker_state'

/** Duration in milliseconds after which a press starts a video. */
const HOLD = 200
/** Part of the screen height that the finger has to move up to double the zoom of a recording. */
const STEP = 1 / 14

interface Props {
  camera: CameraPickerState
  onZoom: (times: number, isStart?: boolean) => void
}

/** Shutter of the camera. A tap takes a picture. In video mode, it records as long as it is held. */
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
  /** Keyboards and screen readers can't hold the button: one press starts the recording, the next one ends it. */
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
