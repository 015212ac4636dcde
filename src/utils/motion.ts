/** Whether the user has asked the system for less motion. Styles calm down by themselves; what scripts move asks here. */
export const isMotionReduced = (): boolean => matchMedia('(prefers-reduced-motion: reduce)').matches

/** How a scroller goes to its place. */
export const smooth = (): ScrollBehavior => (isMotionReduced() ? 'instant' : 'smooth')
