/** Splits a text into characters as people count them: an emoji of a flag or a family is one. */
export const charactersOf = (text: string): string[] =>
  Array.from(new Intl.Segmenter().segment(text), ({ segment }) => segment)

/** Returns the first `length` characters of a text. An emoji counts as one character. */
export const cutText = (text: string, length: number): string => charactersOf(text).slice(0, length).join('')
