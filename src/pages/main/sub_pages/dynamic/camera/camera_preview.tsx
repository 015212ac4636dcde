/*
 * Shows the view element of the lens inside a button and turns pointer events on it into focus
 * requests, zoom factors and camera switches. Pressing with one finger starts the long-press
 * timer, and a clear movement, a second finger or a release stops it. With two fingers down, their
 * changing distance goes to `onZoom`. Focus requests go through `useFocusPoint`, and
 * `CameraFocusPoint` gets the same object.
 */
import { type MouseEvent, type PointerEvent, useRef } from 'react'
import type { Lens } from '#/platform/media/lens'
import { tr } from '#/utils/translate'
import { TAP_SLOP } from '#/widgets/one_finger'
import { CameraFocusPoint } from './camera_focus_point'
import { useFocusPoint } from './use_focus_point'

interface Props {
  lens: Lens
  /**
   * `times` is relative to the zoom at the start of the gesture, so a call with `isStart` has to
   * come first.
   */
  onZoom: (times: number, isStart?: boolean) => void
  onSwitch: () => void
}

/**
 * Milliseconds that the user must press a point of the preview to also lock the exposure. A shorter tap only focuses.
 */
const LONG_PRESS = 500

/**
 * Live picture of the camera. A tap focuses, a long press also locks the exposure, a pinch zooms, and a double tap
 * switches the camera.
 */
export function CameraPreview({ lens, onZoom, onSwitch }: Props) {
  const focus = useFocusPoint(lens)
  const fingers = useRef(new Map<number, PointerEvent>())
  const spreadAtStart = useRef(0)
  // `isLong` outlives the release, because the click that follows still has to know how the press
  // ended.
  const press = useRef({ timer: 0, isLong: false })

  // The position becomes a fraction of the box: 90 pixels from the left edge of a box 360 pixels
  // wide gives x = 0.25.
  const focusOn = (box: Element, x: number, y: number, lock = false) => {
    const { left, top, width, height } = box.getBoundingClientRect()
    focus.requestFocusAndExposureOnPosition((x - left) / width, (y - top) / height, lock)
  }
  const spread = () => {
    const [a, b] = [...fingers.current.values()]
    return Math.hypot(a!.clientX - b!.clientX, a!.clientY - b!.clientY)
  }
  const down = (event: PointerEvent) => {
    const { currentTarget, clientX, clientY, pointerId } = event
    fingers.current.set(pointerId, event)
    clearTimeout(press.current.timer)
    press.current.isLong = false
    if (fingers.current.size === 1)
      press.current.timer = window.setTimeout(() => {
        press.current.isLong = true
        focusOn(currentTarget, clientX, clientY, true)
      }, LONG_PRESS)
    if (fingers.current.size !== 2) return
    spreadAtStart.current = spread()
    onZoom(1, true)
  }
  const move = (event: PointerEvent) => {
    // With one finger, the stored event stays the one from the press, so slow steps add up until
    // they exceed `TAP_SLOP`. With two fingers, it is replaced on each move to keep the spread
    // current.
    const before = fingers.current.get(event.pointerId)
    if (!before) return
    if (Math.hypot(event.clientX - before.clientX, event.clientY - before.clientY) > TAP_SLOP)
      clearTimeout(press.current.timer)
    if (fingers.current.size !== 2) return
    fingers.current.set(event.pointerId, event)
    // Fingers that were 200 pixels apart and are now 300 apart give 2 * 300 / 200 - 1 = 2, and an
    // unchanged distance gives 1. At half the distance the result is 0, so the receiver has to
    // limit it.
    onZoom((2 * spread()) / spreadAtStart.current - 1)
  }
  const up = ({ pointerId }: PointerEvent) => {
    fingers.current.delete(pointerId)
    clearTimeout(press.current.timer)
  }
  const tap = ({ currentTarget, clientX, clientY, detail }: MouseEvent) => {
    // The click after a long press is ignored, since focusing again without `lock` would release
    // the exposure that was just locked.
    if (!detail)
      focus.requestFocusAndExposureOnPosition(0.5, 0.5) // a click from the keyboard has no position
    else if (!press.current.isLong) focusOn(currentTarget, clientX, clientY)
  }
  return (
    <div className="relative size-full overflow-clip">
      <button
        aria-label={tr('{} camera preview', tr(lens.info.facing))}
        aria-description={tr('manually focus')}
        className={`block size-full touch-none active:opacity-100 *:size-full *:object-cover ${lens.info.facing === 'front' ? '*:-scale-x-100' : ''}`}
        ref={(box) => box?.replaceChildren(lens.view)}
        onPointerDown={down}
        onPointerMove={move}
        onPointerUp={up}
        onPointerCancel={up}
        onClick={tap}
        onDoubleClick={onSwitch}
      />
      <CameraFocusPoint lens={lens} focus={focus} />
    </div>
  )
}
