export const clamp = (value: number, min: number, max: number): number => Math.min(Math.max(value, min), max)

/** As clocks show it: 7.5 gives 07. */
export const twoDigits = (value: number): string => `${Math.trunc(value)}`.padStart(2, '0')

/** One of them, drawn by lot. */
export const anyOf = <T>(items: readonly T[]): T | undefined => items[Math.floor(Math.random() * items.length)]
