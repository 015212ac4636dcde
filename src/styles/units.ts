/** A length in units of a screen 375 wide, where its number is only known while running. */
export const units = (length: number | undefined) => (length === undefined ? undefined : `calc(${length} * var(--w))`)
