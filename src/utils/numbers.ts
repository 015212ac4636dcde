export const clamp = (value: number, min: number, max: number): number => Math.min(Math.max(value, min), max)

/** Cuts off the decimals of a number, and writes it with at least two digits, as on a clock: 7.5 becomes "07". */
export const twoDigits = (value: number): string => `${Math.trunc(value)}`.padStart(2, '0')

/** Returns a random item, or undefined if the list is empty. */
export const randomItem = <T>(items: readonly T[]): T | undefined => items[Math.floor(Math.random() * items.length)]
