import ar from '#/translations/ar.json'
import en from '#/translations/en.json'
import id from '#/translations/id.json'
import tr from '#/translations/tr.json'

const tables: Record<string, Record<string, unknown>> = { en, ar, tr, id }

/** Returns the translation of an English text, as the application shows it. */
export const textIn = (language: string) => (text: string) => `${tables[language]?.[text] ?? text}`
