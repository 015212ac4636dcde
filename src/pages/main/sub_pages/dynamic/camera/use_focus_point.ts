import { useEffect, useState } from 'react'
import type { Lens } from '#/platform/media/lens'

interface FocusPoint {
  /** Horizontal position in the camera preview, from 0 (left) to 1 (right). */
  readonly x: number
  /** Vertical position in the camera preview, from 0 (top) to 1 (bottom). */
  readonly y: number
  /** True while the exposure is locked, so that the camera doesn't adapt it to the light. */
  readonly isLocked: boolean
  readonly exposureOffset: number
}

/** Milliseconds after the last change until the mark of the focus point fades. */
const DIM = 2000
/** Milliseconds after the last change until the mark disappears. While the exposure is locked, it stays. */
const HIDE = 5000

/**
 * Returns the point that the user has focused on, and functions that change the focus and the exposure. If the camera
 * can set neither, taps do nothing.
 */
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
