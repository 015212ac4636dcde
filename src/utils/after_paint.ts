import { useEffect, useState } from 'react'

/** Animation frames after which a change is surely on the screen. */
const FRAMES = 3

/** Resolves when the changes made so far are on the screen, or at once while the page is hidden. */
export async function afterPaint(frames = FRAMES): Promise<void> {
  const end = new AbortController()
  const hidden = new Promise((resolve) => document.addEventListener('visibilitychange', resolve, end))
  for (let frame = 0; frame < frames && !document.hidden; frame++)
    await Promise.race([new Promise(requestAnimationFrame), hidden])
  end.abort()
}

/**
 * Returns a changed `value` only after the next frame, so that a tap shows its effect before React renders a large
 * view. Returns `first` until the first frame is drawn.
 */
export function useAfterPaint<T>(value: T, first = value): T {
  const [drawn, setDrawn] = useState(() => first)
  useEffect(() => void afterPaint(1).then(() => setDrawn(() => value)), [value]) // React renders it after the frame
  return drawn
}
