/** Milliseconds of a frame. */
const INTERVAL = 1000 / 60
/** Milliseconds. A longer wait isn't a frame. */
const LONGEST = 9600
/** Frames that are measured, and milliseconds until the next ones: a second in every ten, since asking for each one would keep the phone awake. */
const MEASURED = 60
const PAUSE = 9000

let frames = 0
let missed = 0
let stop = () => {}

/** How smoothly the application draws, so that heavy effects can thin themselves out on slow phones. */
export const VomoFpsMonitor = {
  start(): void {
    stop()
    let last = 0
    let left = MEASURED
    let request = 0
    const onFrame = (now: number) => {
      if (last && now - last < LONGEST) {
        frames++
        missed += Math.max(0, Math.round((now - last) / INTERVAL) - 1)
      }
      last = now
      if (left--) request = requestAnimationFrame(onFrame)
      else timer = setTimeout(VomoFpsMonitor.start, PAUSE)
    }
    let timer: ReturnType<typeof setTimeout> | undefined
    request = requestAnimationFrame(onFrame)
    stop = () => {
      cancelAnimationFrame(request)
      clearTimeout(timer)
    }
  },

  stop: () => stop(),

  /** Frames a second; 60 before any was measured. */
  get uiFps(): number {
    return frames ? (60 * frames) / (frames + missed) : 60
  },
}
