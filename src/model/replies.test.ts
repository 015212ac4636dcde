import { expect, test } from 'vitest'
import replies from './replies.txt?raw'

type Json = Record<string, unknown>
const modules = import.meta.glob<Record<string, { fromJson(json: Json): object }>>(['./*/*.ts', '!**/*.test.ts'], {
  eager: true,
})

/** From each entry of replies.txt: file, class name, and an example of the JSON. Optional keys end with "?". */
const entries = replies
  .trim()
  .split(/\n(?=\S)/)
  .map((entry) => /^(\S+) (\S+) (.+)$/s.exec(entry)!.slice(1) as [string, string, string])
/** Removes null values from JSON. */
const filled = (json: string): string => JSON.stringify(JSON.parse(json), (_, value) => value ?? undefined)

test.each(entries)('%s: %s can be read and written', (file, name, json) => {
  const Model = modules[`./${file}.ts`]![name]!
  const reply: Json = JSON.parse(json.replaceAll('?":', '":'))
  const written = JSON.stringify(Model.fromJson(reply))
  expect(filled(written)).toBe(JSON.stringify(reply))
  expect(JSON.stringify(Model.fromJson(JSON.parse(written)))).toBe(written)

  const needed = Object.fromEntries(Object.entries<unknown>(JSON.parse(json)).filter(([key]) => !key.endsWith('?')))
  expect(filled(JSON.stringify(Model.fromJson(needed)))).toContain(JSON.stringify(needed).slice(1, -1))
  for (const key of Object.keys(needed))
    expect(() => Model.fromJson({ ...needed, [key]: null }), `without ${key}`).toThrow(/got null|must be provided/)
})
