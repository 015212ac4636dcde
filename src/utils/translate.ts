import { createElement, Fragment, type ReactNode } from 'react'
import { Notifier } from '#/state/notifier'
import type arabic from '#/translations/ar.json'

/** Codes of the languages that the application supports. */
export const Language = { en: 'en', ar: 'ar', tr: 'tr', id: 'id' } as const
export type Language = (typeof Language)[keyof typeof Language]

/** The forms of a text that depends on a number, such as "one" and "other". */
type Forms = Partial<Record<Intl.LDMLPluralRule, string>> & { other: string }
type Texts = Readonly<Record<string, string | Forms>>
const tables = import.meta.glob<Texts>('../translations/*.json', { import: 'default' })

/** The current language and its translations. */
export const translation = new Notifier<{ language: Language; texts: Texts }>({ language: 'en', texts: {} })

let wanted: Language
type Fetch = (table: () => Promise<Texts>) => Promise<Texts>

/**
 * Loads the translations of a language and switches to it. Resolves with whether the language has changed. If it is
 * called again before the translations have loaded, only the last call counts.
 */
export async function translateTo(language: Language, fetch: Fetch = (table) => table()): Promise<boolean> {
  wanted = language
  const texts = await fetch(tables[`../translations/${language}.json`]!)
  if (language !== wanted) return false
  const isNew = language !== translation.state.language
  Object.assign(document.documentElement, { lang: language, dir: language === 'ar' ? 'rtl' : 'ltr' })
  translation.state = { language, texts }
  return isNew
}

/** An English text that has translations. Other texts in `tr('…')` don't compile. */
export type Text = keyof typeof arabic

const letters = { ltr: /\p{Script=Latin}/u, rtl: /\p{Script=Arabic}/u }
const isArabic = () => translation.state.language === 'ar'

/**
 * Wraps a value, such as a name, in invisible marks if its script runs in the other direction than the page. Without
 * them, it would mix up the order of the sentence around it.
 */
const isolate = (value: string) => (letters[isArabic() ? 'ltr' : 'rtl'].test(value) ? `\u2068${value}\u2069` : value)

/**
 * Returns the direction for a sentence from the server: that of the current language, even if the sentence begins with
 * a name in another script. If it has no letter of the current language's script, returns "auto".
 */
export function directionOf(sentence: string): 'ltr' | 'rtl' | 'auto' {
  const direction = isArabic() ? 'rtl' : 'ltr'
  return letters[direction].test(sentence) ? direction : 'auto'
}

/**
 * Translates an English text into the current language. The values replace the "{}" in it, in their order. The first
 * number among them selects the plural form.
 */
export function tr(text: Text, ...values: readonly (string | number)[]): string {
  const { language, texts } = translation.state
  const found = texts[text] ?? text
  const count = Number(values.find((value) => typeof value === 'number') ?? values[0])
  const form = typeof found === 'string' ? found : (found[new Intl.PluralRules(language).select(count)] ?? found.other)
  let i = 0
  return form.replace(/\{\}/g, (hole) => isolate(`${values[i++] ?? hole}`))
}

/** Translates a text like `tr`, but the values may also be React elements. */
export function trWith(text: Text, ...values: readonly ReactNode[]): ReactNode {
  const marks = values.map((value, i) => (typeof value === 'number' ? value : `\0${i}\0`))
  const parts = tr(text, ...marks).split('\0')
  return createElement(Fragment, null, ...parts.map((part, i) => (i % 2 ? values[Number(part)] : part)))
}

/**
 * Wraps a text of numbers and signs, such as "x5" or a date, in invisible marks. Without them, Arabic sentences would
 * show its parts in another order.
 */
export const leftToRight = (text: string): string => `\u2066${text}\u2069`

/**
 * Wraps a host name so that an element with `dir="auto"` cuts off its start if it is too long. Its end must stay
 * visible, since that says who owns the host.
 */
export const keepEnd = (text: string): string => `\u200f${leftToRight(text)}`
