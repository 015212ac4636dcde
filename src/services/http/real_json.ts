/**
 * Marks a whole number so that `toJson` writes it with a decimal: 2 becomes 2.0. The server writes coordinates like
 * that when it checks the signature, which would be wrong otherwise.
 */
export const realJson = (value: number): number | string => (Number.isInteger(value) ? `\0${value}.0` : value)

/** Converts an object to JSON, with the numbers from `realJson` written like 2.0. */
export const toJson = (value: object): string => JSON.stringify(value).replace(/"\\u0000(-?\d+\.0)"/g, '$1')
