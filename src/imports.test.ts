import { posix } from 'node:path'
import { expect, test } from 'vitest'

const sources = import.meta.glob<string>(['./**/*.{ts,tsx}', '!./**/*.test.*'], {
  query: '?raw',
  import: 'default',
  eager: true,
})

/** What each file needs before it can run: neither types nor what comes later by `import()`. */
const needs = new Map(
  Object.entries(sources).map(([file, source]) => {
    const names = source.matchAll(/^(?:import|export) (?!type )[^'"]*?from '([.#]\.?\/[^'?]+)'/gm)
    const paths = [...names].map(([, name]) =>
      name!.startsWith('#') ? `.${name!.slice(1)}` : `./${posix.join(posix.dirname(file), name!)}`,
    )
    return [file, paths.flatMap((path) => [`${path}.ts`, `${path}.tsx`].filter((found) => found in sources))] as const
  }),
)

test('what pages share needs none of them, except by import()', () => {
  const shared = [...needs].filter(([file]) => /^\.\/(?!pages|my_app|main|router)/.test(file))
  const wrong = shared.flatMap(([file, all]) =>
    all.filter((need) => /^\.\/pages/.test(need)).map((need) => [file, need]),
  )
  expect(wrong).toEqual([])
})

/** How many times a layer still needs one above it. These numbers only fall. */
const upwards = [
  ['utils', 'services', 13],
  ['utils', 'widgets', 6],
  ['widgets', 'services', 47],
] as const

test.each(upwards)('%s need %s no more than they did', (layer, above, most) => {
  const found = [...needs].flatMap(([file, all]) =>
    file.startsWith(`./${layer}/`)
      ? all.filter((need) => need.startsWith(`./${above}/`)).map((need) => [file, need])
      : [],
  )
  expect(found.length, `${found.join('\n')}\n`).toBeLessThanOrEqual(most)
})

test('no files need each other', () => {
  const done = new Set<string>()
  const circles: string[][] = []
  const visit = (file: string, way: readonly string[]) => {
    if (way.includes(file)) circles.push([...way.slice(way.indexOf(file)), file])
    if (done.has(file) || way.includes(file)) return
    for (const need of needs.get(file)!) visit(need, [...way, file])
    done.add(file)
  }
  for (const file of needs.keys()) visit(file, [])
  expect(circles).toEqual([])
})
