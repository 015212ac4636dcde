/** Milliseconds between two frames at full speed. */
const INTERVAL = 1000 / 60
/** Gaps between two frames that last longer than this aren't counted. In milliseconds. */
const LONGEST = 9600
/** The number of frames in a measurement. */
const MEASURED = 60
/** Milliseconds from the end of a measurement to the next one. Constant measuring would drain the battery. */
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
   * The average number of frames per second since the application started, or 60 before the first measurement. Reading
   * this starts a new measurement if the last one ended more than 9 seconds ago.
   */
  get uiFps(): number {
    if (!request && performance.now() > nextTime) measure()
    return frames ? (60 * frames) / (frames + missed) : 60
  },
}
