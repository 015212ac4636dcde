import { useEffect, useState } from 'react'

/** To draw what has changed, and to bring it to the glass. */
const FRAMES = 3

/** Comes when the user sees what this turn has changed. While nothing is drawn, that is at once. */
export async function afterPaint(frames = FRAMES): Promise<void> {
  const end = new AbortController()
  const hidden = new Promise((resolve) => document.addEventListener('visibilitychange', resolve, end))
  for (let frame = 0; frame < frames && !document.hidden; frame++)
    await Promise.race([new Promise(requestAnimationFrame), hidden])
  end.abort()
}

/** Follows the value once the next frame is drawn, so that what was touched answers before something large is made. */
export function useAfterPaint<T>(value: T, first = value): T {
  const [drawn, setDrawn] = useState(() => first)
  useEffect(() => void afterPaint(1).then(() => setDrawn(() => value)), [value]) // React makes it in a task after the frame
  return drawn
}
