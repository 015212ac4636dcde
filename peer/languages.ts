import { readFileSync } from 'node:fs'
import { join } from 'node:path'

const languages = ['en', 'ar', 'tr', 'id']
/** The server's texts. Each line has a text in all languages. A `{}` stands for any text. */
const lines = readFileSync(join(import.meta.dirname, 'languages.txt'), 'utf8')
  .trim()
  .split('\n')
const table = new Map(lines.map((line) => [line.split(' | ')[0]!, line.split(' | ')]))
const patterns = [...table.values()]
  .filter(([english]) => english!.includes('{}'))
  .map((texts) => ({ texts, pattern: new RegExp(`^${texts[0]!.replace(/[.?]/g, '\\$&').replaceAll('{}', '(.+)')}$`) }))

function translate(text: string, column: number): string {
  const known = table.get(text)?.[column]
  if (known) return known
  for (const { texts, pattern } of patterns) {
    const [, ...parts] = pattern.exec(text) ?? []
    if (parts.length) return texts[column]!.replaceAll('{}', () => translate(parts.shift()!, column))
  }
  return text
}

/** Fields with texts that users have written. They are not translated. */
const own = /^(nick|title|topic|context|comment|remark|description|userDesc|roomDesc)/

/** Returns a response or a push as JSON, with its texts translated. */
export function inLanguage(news: object, language: unknown): string {
  const column = languages.indexOf(`${language}`)
  if (column < 1) return JSON.stringify(news)
  return JSON.stringify(news, (key, value) =>
    typeof value === 'string' && !own.test(key) ? translate(value, column) : value,
  )
}

/** The language of each user's latest request. Pushes use it, too. */
export const userLanguages = new Map<number, unknown>()
