/** Stands for what isn't known, or not yet. All amounts are written so while they are nothing. */
export const UNKNOWN = '–'
export type Known = number | null | undefined

const UNITS = [
  [1e9, 'B'],
  [1e6, 'M'],
  [1e3, 'K'],
] as const
const abbreviate = (n: Known, shorten: (quotient: number) => string): string => {
  if (n == null) return UNKNOWN
  const [size, letter] = UNITS.find(([size]) => n >= size) ?? [1, '']
  return letter ? shorten(n / size) + letter : `${n}`
}

/** 1500 gives 1.5K and 999999 gives 999.99K. */
export const formatRank = (n: Known): string => abbreviate(n, (quotient) => `${quotient}`.replace(/(\.\d\d)\d+$/, '$1'))

/** 1000 gives 1.0K and 999999 gives 999.9K. */
export const toAbbreviationString = (n: Known): string => abbreviate(n, (quotient) => quotient.toFixed(10).slice(0, -9))
