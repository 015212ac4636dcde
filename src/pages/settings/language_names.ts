import { Language } from '#/utils/translate'

/** The languages by their own names, in the order in which they are offered. */
export const languageNames: Readonly<Record<Language, string>> = {
  [Language.ar]: 'العربية (اللغة العربية)',
  [Language.en]: 'English',
  [Language.tr]: 'Türkçe (Türk Dili)',
  [Language.id]: 'Bahasa Indonesia',
}
