import { readdirSync, readFileSync } from 'node:fs'
import { afterEach, expect, test } from 'vitest'
import { directionOf, type Language, tr, translation } from '#/utils/translate'

const languages = ['en', 'ar', 'tr', 'id']
const tables = Object.fromEntries(
  languages.map((language) => [language, JSON.parse(readFileSync(`${import.meta.dirname}/${language}.json`, 'utf8'))]),
)
/** Returns the plural forms of a text. Those for one and two may omit the number. */
const formsOf = (text: string | Record<string, string>): [form: string, text: string][] =>
  typeof text === 'string' ? [['other', text]] : Object.entries(text)
const keys = [...new Set(Object.values(tables).flatMap((table) => Object.keys(table)))]
const placeholders = (text: string) => text.split('{}').length

/** Words that may be in Latin letters in an Arabic text. */
const latin = new Set('VIP PK MVP BD GIF ID IP SMS UTC LV Lv Vomo Google Apple jpg png x'.split(' '))

const faultOf = (language: string, key: string): string | undefined => {
  const texts = tables[language][key]
  if (texts === undefined) return language === 'en' ? undefined : 'is missing'
  return formsOf(texts)
    .map(([form, text]) => faultIn(language, key, form, text))
    .find(Boolean)
}
const faultIn = (language: string, key: string, form: string, text: string): string | undefined => {
  if (!text.trim()) return 'is empty'
  if (placeholders(text) !== placeholders(key) && !/one|two/.test(form)) return 'has another number of {}'
  if (language === 'en' && text === key && tables.en[key] === text) return 'is needless: the key itself is shown'
  if (language === 'ar' && /[?;]|[\u0600-\u06FF],/.test(text)) return 'has left-to-right punctuation'
  const words: string[] = text.match(/[A-Za-z]+/g) ?? []
  if (language === 'ar' && words.some((word) => !latin.has(word))) return 'has Latin words'
  return undefined
}

test.each(languages)('the texts in %s are complete and valid', async (language) => {
  expect(keys.flatMap((key) => (faultOf(language, key) ? [`"${key}" ${faultOf(language, key)}`] : []))).toEqual([])
  // The file must be sorted, so that parallel changes can be merged. `npx vitest run src/translations -u` sorts it.
  const sorted = Object.fromEntries(Object.entries(tables[language]).sort(([a], [b]) => (a < b ? -1 : 1)))
  await expect(`${JSON.stringify(sorted, null, 2)}\n`).toMatchFileSnapshot(`${language}.json`)
})

afterEach(() => {
  translation.state = { language: 'en', texts: {} }
})
test.each<[Language, string, string, string]>([
  ['tr', 'مالك', '\u2068مالك\u2069 500 jeton kazandı', 'ltr'],
  ['tr', 'Ben', 'Ben 500 jeton kazandı', 'ltr'],
  ['ar', 'Ben', 'ربح \u2068Ben\u2069 500 كوينز', 'rtl'],
])('a sentence in %s keeps its word order with the name %s', (language, name, sentence, direction) => {
  translation.state = { language, texts: tables[language] }
  expect(tr('{} win {} coins', name, '500')).toBe(sentence)
  expect(directionOf(`${name}: ${sentence}`)).toBe(direction)
})

test('a sentence in another language than that of the page has its own direction', () => {
  expect(directionOf('أهلاً بالجميع!')).toBe('auto')
})

test('the web pages of the local servers are translated into all languages, too', () => {
  const pages = `${import.meta.dirname}/../../peer/files`
  const read = (name: string) => readFileSync(`${pages}/${name}`, 'utf8').replace(/<(script|style)[\s\S]*?<\/\1>/g, '')
  const translated = new Set(
    Array.from(read('h5/common.js').matchAll(/^ {2}(['"]?)(.+)\1: \[/gm), ([, , text]) => text),
  )
  const names = readdirSync(pages, { recursive: true, encoding: 'utf8' }).filter((name) => name.endsWith('.html'))
  const english = names.flatMap((name) =>
    Array.from(read(name).matchAll(/<([^<>]+)>([^<>]*(?<!&)\b[A-Za-z]{3}[^<>]*)</g))
      .filter(([, tag, text]) => !/^title$| data-t\b/.test(tag!) || !translated.has(text!))
      .map(([, , text]) => `${name}: ${text}`),
  )
  expect(english).toEqual([])
})
