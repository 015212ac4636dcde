/** A number that the server reads as a real one. Whole ones are written like 2.0, for they are signed as they are written. */
export const realJson = (value: number): number | string => (Number.isInteger(value) ? `\0${value}.0` : value)

/** JSON in which those numbers stand as such. */
export const toJson = (value: object): string => JSON.stringify(value).replace(/"\\u0000(-?\d+\.0)"/g, '$1')
