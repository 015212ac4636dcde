import { type PointerEvent, useEffect, useRef, useState } from 'react'
import type { Lens } from '../../../../../platform/lens'
import { tr } from '../../../../../utils/translate'
import { CameraFocusPoint, type Focus } from './camera_focus_point'

interface Props {
  lens: Lens
  onZoom: (times: number, isStart?: boolean) => void
  onSwitch: () => void
}

/** Milliseconds. */
const LONG_PRESS = 500
const HIDE = 5000

/** What the camera sees. Fingers focus it, bring it closer and turn it round, as far as the camera can. */
export function CameraPreview({ lens, onZoom, onSwitch }: Props) {
  const [focus, setFocus] = useState<Focus>()
  const fingers = useRef(new Map<number, PointerEvent>())
  const pinch = useRef(0)
  const press = useRef(0)

  useEffect(() => {
    if (!focus || focus.isLocked) return
    const timer = setTimeout(() => setFocus(undefined), HIDE)
    return () => clearTimeout(timer)
  }, [focus])

  const { focusMode, exposureMode } = lens.abilities
  const canFocus = !!focusMode?.length || !!exposureMode?.length
  const focusAt = (
    event: { currentTarget: Element; clientX: number; clientY: number; detail?: number },
    isLocked: boolean,
  ) => {
    if (!canFocus) return
    const box = event.currentTarget.getBoundingClientRect()
    const isKey = event.detail === 0
    const [x, y] = isKey ? [0.5, 0.5] : [(event.clientX - box.left) / box.width, (event.clientY - box.top) / box.height]
    setFocus({ x, y, isLocked, exposure: 0 })
    const wish = {
      pointsOfInterest: [{ x, y }],
      ...(focusMode?.includes('single-shot') && { focusMode: 'single-shot' }),
      ...(exposureMode?.length && { exposureMode: isLocked ? 'manual' : 'continuous' }),
    }
    void lens.set(wish).catch(() => {})
  }

  const spread = () => {
    const [a, b] = [...fingers.current.values()]
    return Math.hypot(a!.clientX - b!.clientX, a!.clientY - b!.clientY)
  }
  const down = (event: PointerEvent) => {
    fingers.current.set(event.pointerId, event)
    clearTimeout(press.current)
    const { currentTarget, clientX, clientY } = event
    if (fingers.current.size === 1)
      press.current = window.setTimeout(() => focusAt({ currentTarget, clientX, clientY }, true), LONG_PRESS)
    if (fingers.current.size !== 2) return
    pinch.current = spread()
    onZoom(1, true)
  }
  const move = (event: PointerEvent) => {
    const before = fingers.current.get(event.pointerId)
    if (!before) return
    if (Math.hypot(event.clientX - before.clientX, event.clientY - before.clientY) > 8) clearTimeout(press.current)
    if (fingers.current.size !== 2) return
    fingers.current.set(event.pointerId, event)
    onZoom((2 * spread()) / pinch.current - 1)
  }
  const up = ({ pointerId }: PointerEvent) => {
    fingers.current.delete(pointerId)
    clearTimeout(press.current)
  }
  return (
    <div className="relative size-full overflow-clip">
      <button
        aria-label={`${tr(lens.info.facing)}${tr(' camera preview')}`}
        className={`block size-full touch-none active:opacity-100 *:size-full *:object-cover ${lens.info.facing === 'front' ? '*:-scale-x-100' : ''}`}
        ref={(box) => box?.replaceChildren(lens.view)}
        onPointerDown={down}
        onPointerMove={move}
        onPointerUp={up}
        onPointerCancel={up}
        onClick={(event) => focusAt(event, false)}
        onDoubleClick={onSwitch}
      />
      {focus && <CameraFocusPoint lens={lens} focus={focus} onChange={setFocus} />}
    </div>
  )
}
