/** The characters of a text as its readers count them: a flag or a family is one. */
export const charactersOf = (text: string): string[] =>
  Array.from(new Intl.Segmenter().segment(text), ({ segment }) => segment)
