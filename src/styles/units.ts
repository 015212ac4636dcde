/** Converts units (1/375 of the screen's width) to a CSS length. For fixed numbers, use classes like `w-36` instead. */
export const units = (length: number | undefined) => (length === undefined ? undefined : `calc(${length} * var(--w))`)
