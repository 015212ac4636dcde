/** The characters of a text as its readers count them: a flag or a family is one. */
export const charactersOf = (text: string): string[] =>
  Array.from(new Intl.Segmenter().segment(text), ({ segment }) => segment)

/** The text without what goes beyond so many of them. */
export const cutText = (text: string, length: number): string => charactersOf(text).slice(0, length).join('')
