import { Notifier } from '#/state/notifier'
import type arabic from '#/translations/ar.json'

/** The languages of the application, by their codes. */
export const Language = { en: 'en', ar: 'ar', tr: 'tr', id: 'id' } as const
export type Language = (typeof Language)[keyof typeof Language]

/** Where the number matters, a text has several forms. */
type Forms = Partial<Record<Intl.LDMLPluralRule, string>> & { other: string }
type Texts = Readonly<Record<string, string | Forms>>
const tables = import.meta.glob<Texts>('../translations/*.json', { import: 'default' })

/** The language on the screen, and its texts. */
export const translation = new Notifier<{ language: Language; texts: Texts }>({ language: 'en', texts: {} })

let wanted: Language

/** Gives whether the language has changed. The last choice counts, whichever table comes first. */
export async function translateTo(language: Language): Promise<boolean> {
  wanted = language
  const texts = await tables[`../translations/${language}.json`]!()
  if (language !== wanted) return false
  const isNew = language !== translation.state.language
  Object.assign(document.documentElement, { lang: language, dir: language === 'ar' ? 'rtl' : 'ltr' })
  translation.state = { language, texts }
  return isNew
}

/** An English text that the tables have. */
export type Text = keyof typeof arabic

/** An English text in the current language. Each value takes the place of one "{}". */
export function tr(text: Text, ...values: readonly (string | number)[]): string {
  const { language, texts } = translation.state
  const found = texts[text] ?? text
  const form =
    typeof found === 'string' ? found : (found[new Intl.PluralRules(language).select(Number(values[0]))] ?? found.other)
  let i = 0
  return form.replace(/\{\}/g, (hole) => `${values[i++] ?? hole}`)
}

/** Keeps the order of numbers and signs, in Arabic too. */
export const leftToRight = (text: string): string => `\u2066${text}\u2069`
