export const wait = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds))

/** Settles when the first view has been drawn, and there is time for what isn't urgent. */
export const whenIdle = () => new Promise<unknown>((resolve) => requestIdleCallback(resolve, { timeout: 1000 }))
