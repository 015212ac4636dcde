/** Whether the user has asked the system for less motion. Styles calm down by themselves; what scripts move asks here. */
export const isMotionReduced = (): boolean => matchMedia('(prefers-reduced-motion: reduce)').matches

/** How a scroller goes to its place. */
export const smooth = (): ScrollBehavior => (isMotionReduced() ? 'instant' : 'smooth')

const swings = Array.from({ length: 56 }, (_, i) => 2 ** (-i / 5.5) * Math.sin((i / 55 - 0.1) * 5 * Math.PI))
const scale = [1, ...swings.map((swing) => 1 + swing / 2)]

/** Has a view spring back from half its size, in so many milliseconds. */
export function spring(view: HTMLElement | null, duration: number): void {
  if (!isMotionReduced()) view?.animate?.({ scale }, duration)
}
