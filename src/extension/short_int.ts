/** Shown instead of a number while its value isn't known. */
export const UNKNOWN = '–'
export type MaybeNumber = number | null | undefined

const UNITS = [
  [1e9, 'B'],
  [1e6, 'M'],
  [1e3, 'K'],
] as const
const abbreviate = (n: MaybeNumber, shorten: (quotient: number) => string): string => {
  if (n == null) return UNKNOWN
  const [size, letter] = UNITS.find(([size]) => n >= size) ?? [1, '']
  return letter ? shorten(n / size) + letter : `${n}`
}

/** Shortens a number, with up to two decimals: 1500 becomes 1.5K, and 999999 becomes 999.99K. */
export const formatRank = (n: MaybeNumber): string =>
  abbreviate(n, (quotient) => `${quotient}`.replace(/(\.\d\d)\d+$/, '$1'))

/** Shortens a number, always with one decimal: 1000 becomes 1.0K, and 999999 becomes 999.9K. */
export const toAbbreviationString = (n: MaybeNumber): string =>
  abbreviate(n, (quotient) => quotient.toFixed(10).slice(0, -9))
