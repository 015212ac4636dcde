import { createElement, Fragment, type ReactNode } from 'react'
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
type Fetch = (table: () => Promise<Texts>) => Promise<Texts>

/** Gives whether the language has changed. The last choice counts, whichever table comes first. */
export async function translateTo(language: Language, fetch: Fetch = (table) => table()): Promise<boolean> {
  wanted = language
  const texts = await fetch(tables[`../translations/${language}.json`]!)
  if (language !== wanted) return false
  const isNew = language !== translation.state.language
  Object.assign(document.documentElement, { lang: language, dir: language === 'ar' ? 'rtl' : 'ltr' })
  translation.state = { language, texts }
  return isNew
}

/** An English text that the tables have. */
export type Text = keyof typeof arabic

const letters = { ltr: /\p{Script=Latin}/u, rtl: /\p{Script=Arabic}/u }
const isArabic = () => translation.state.language === 'ar'

/** Keeps the order of a sentence around a name that runs in the other direction. */
const isolate = (value: string) => (letters[isArabic() ? 'ltr' : 'rtl'].test(value) ? `\u2068${value}\u2069` : value)

/**
 * Returns the direction of a sentence that a server has written: the page's, also if a name in another script begins it.
 * A sentence without any letter of the page's script has its own.
 */
export function directionOf(sentence: string): 'ltr' | 'rtl' | 'auto' {
  const direction = isArabic() ? 'rtl' : 'ltr'
  return letters[direction].test(sentence) ? direction : 'auto'
}

/** An English text in the current language. Each value takes the place of one "{}"; the first number decides on the form. */
export function tr(text: Text, ...values: readonly (string | number)[]): string {
  const { language, texts } = translation.state
  const found = texts[text] ?? text
  const count = Number(values.find((value) => typeof value === 'number') ?? values[0])
  const form = typeof found === 'string' ? found : (found[new Intl.PluralRules(language).select(count)] ?? found.other)
  let i = 0
  return form.replace(/\{\}/g, (hole) => isolate(`${values[i++] ?? hole}`))
}

/** The same with elements among the values. */
export function trWith(text: Text, ...values: readonly ReactNode[]): ReactNode {
  const marks = values.map((value, i) => (typeof value === 'number' ? value : `\0${i}\0`))
  const parts = tr(text, ...marks).split('\0')
  return createElement(Fragment, null, ...parts.map((part, i) => (i % 2 ? values[Number(part)] : part)))
}

/** Keeps the order of numbers and signs, in Arabic too. */
export const leftToRight = (text: string): string => `\u2066${text}\u2069`

/** Where `dir="auto"` stands, what is too long loses its start: the end of a host tells whose it is. */
export const keepEnd = (text: string): string => `\u200f${leftToRight(text)}`
