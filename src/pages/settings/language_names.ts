import { Language } from '#/utils/translate'

/** Name of each language in that language, in the order of the settings page. */
export const languageNames: Readonly<Record<Language, string>> = {
  [Language.ar]: 'العربية (اللغة العربية)',
  [Language.en]: 'English',
  [Language.tr]: 'Türkçe (Türk Dili)',
  [Language.id]: 'Bahasa Indonesia',
}
