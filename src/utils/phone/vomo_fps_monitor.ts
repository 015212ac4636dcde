/** Milliseconds of a frame. */
const INTERVAL = 1000 / 60
/** Milliseconds. A longer wait isn't a frame. */
const LONGEST = 9600
/** Frames that are measured, and milliseconds until the next ones: asking for each one would keep the phone awake. */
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
  document.addEventListener('visibilitychange', stop, { once: true }) // no frames come in the background
}

/** How smoothly the application draws, so that heavy effects can thin themselves out on slow phones. */
export const VomoFpsMonitor = {
  /** Frames a second; 60 before any was measured. That happens only while somebody asks. */
  get uiFps(): number {
    if (!request && performance.now() > nextTime) measure()
    return frames ? (60 * frames) / (frames + missed) : 60
  },
}
