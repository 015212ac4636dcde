import { useEffect, useState } from 'react'
import type { Lens } from '#/platform/media/lens'

interface FocusPoint {
  /** Position of the focus point in the camera preview, from 0 (left or top) to 1. */
  readonly x: number
  readonly y: number
  /** True while the exposure is locked. */
  readonly isLocked: boolean
  readonly exposureOffset: number
}

/** Time after the last change until the mark of the focus point fades, and until it disappears, in milliseconds. */
const DIM = 2000
const HIDE = 5000

/** The point that the user has focused on, and its exposure. If the camera can set neither, taps do nothing. */
export function useFocusPoint(lens: Lens) {
  const [focusPoint, setFocusPoint] = useState<FocusPoint>()
  const [isDimmed, setDimmed] = useState(false)
  useEffect(() => {
    if (!focusPoint) return
    setDimmed(false)
    const dim = setTimeout(() => setDimmed(true), DIM)
    const hide = focusPoint.isLocked ? undefined : setTimeout(() => setFocusPoint(undefined), HIDE)
    return () => {
      clearTimeout(dim)
      clearTimeout(hide)
    }
  }, [focusPoint])

  const { focusMode, exposureMode, exposureCompensation } = lens.abilities
  const canLock = !!exposureMode?.includes('manual') && exposureMode.includes('continuous')
  const modeOf = (isLocked: boolean) => (canLock ? { exposureMode: isLocked ? 'manual' : 'continuous' } : {})
  return {
    focusPoint,
    isDimmed,
    canLock,
    requestFocusAndExposureOnPosition(x: number, y: number, lock = false): void {
      if (!focusMode?.length && !exposureMode?.length) return
      const isLocked = lock && canLock
      setFocusPoint({ x, y, isLocked, exposureOffset: 0 })
      const sharp = focusMode?.includes('single-shot') ? { focusMode: 'single-shot' } : {}
      const seen = { x: lens.info.facing === 'front' ? 1 - x : x, y } // the preview of the front camera is mirrored
      const light = exposureCompensation ? { exposureCompensation: 0 } : {}
      void lens.set({ pointsOfInterest: [seen], ...sharp, ...modeOf(isLocked), ...light }).catch(() => {})
    },
    switchExposureMode(): void {
      if (!focusPoint) return
      const isLocked = !focusPoint.isLocked
      setFocusPoint({ ...focusPoint, isLocked })
      void lens.set(modeOf(isLocked)).catch(() => setFocusPoint(focusPoint))
    },
    updateExposureOffset(exposureOffset: number): void {
      if (!focusPoint) return
      setFocusPoint({ ...focusPoint, exposureOffset })
      void lens.set({ exposureCompensation: exposureOffset }).catch(() => setFocusPoint(focusPoint))
    },
  }
}
