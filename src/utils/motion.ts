/**
 * Whether the user has switched on "reduced motion" in the system settings. Scripts must check it before they animate
 * something. CSS animations follow the setting by themselves.
 */
export const isMotionReduced = (): boolean => matchMedia('(prefers-reduced-motion: reduce)').matches

/** Returns the `behavior` for scrolling: smooth, unless the user wants reduced motion. */
export const scrollBehavior = (): ScrollBehavior => (isMotionReduced() ? 'instant' : 'smooth')

const swings = Array.from({ length: 56 }, (_, i) => 2 ** (-i / 5.5) * Math.sin((i / 55 - 0.1) * 5 * Math.PI))
const scale = [1, ...swings.map((swing) => 1 + swing / 2)]

/**
 * Makes a view that has just appeared spring from half its size to full size, within `duration` milliseconds. Does
 * nothing if the user wants reduced motion.
 */
export function spring(view: HTMLElement | null, duration: number): void {
  if (!isMotionReduced()) view?.animate?.({ scale }, duration)
}
