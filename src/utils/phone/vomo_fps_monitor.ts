/** Milliseconds between two frames at full speed. */
const INTERVAL = 1000 / 60
/** Longer gaps between two frames aren't counted. In milliseconds. */
const LONGEST = 9600
/** Frames in a measurement, and milliseconds until the next one. Constant measuring would drain the battery. */
const MEASURED = 60
const PAUSE = 9000

let frames = 0
let missed = 0
let request = 0
let nextTime = Number.NEGATIVE_INFINITY

function stop(): void {
  cancelAnimationFrame(request)
  request = 0
}

function measure(): void {
  let last = 0
  let left = MEASURED
  const onFrame = (now: number) => {
    if (last && now - last < LONGEST) {
      frames++
      missed += Math.max(0, Math.round((now - last) / INTERVAL) - 1)
    }
    last = now
    nextTime = now + PAUSE
    request = left-- ? requestAnimationFrame(onFrame) : 0
  }
  request = requestAnimationFrame(onFrame)
  document.addEventListener('visibilitychange', stop, { once: true }) // the browser draws no frames in the background
}

/** Measures how smoothly the application draws, so that heavy effects can be reduced on slow phones. */
export const VomoFpsMonitor = {
  /**
   * The average number of frames per second, or 60 before the first measurement. Reading it starts a measurement if the
   * last one is long enough ago.
   */
  get uiFps(): number {
    if (!request && performance.now() > nextTime) measure()
    return frames ? (60 * frames) / (frames + missed) : 60
  },
}
