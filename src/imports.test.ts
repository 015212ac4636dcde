import { posix } from 'node:path'
import { expect, test } from 'vitest'

const sources = import.meta.glob<string>(['./**/*.{ts,tsx}', '!./**/*.test.*'], {
  query: '?raw',
  import: 'default',
  eager: true,
})

/** The files that each file imports statically. Imports of types and dynamic imports don't count. */
const needs = new Map(
  Object.entries(sources).map(([file, source]) => {
    const names = source.matchAll(/^(?:import|export) (?!type )[^'"]*?from '([.#]\.?\/[^'?]+)'/gm)
    const paths = [...names].map(([, name]) =>
      name!.startsWith('#') ? `.${name!.slice(1)}` : `./${posix.join(posix.dirname(file), name!)}`,
    )
    return [file, paths.flatMap((path) => [`${path}.ts`, `${path}.tsx`].filter((found) => found in sources))] as const
  }),
)

test('shared code imports pages only by import()', () => {
  const shared = [...needs].filter(([file]) => /^\.\/(?!pages|my_app|main|router)/.test(file))
  const wrong = shared.flatMap(([file, all]) =>
    all.filter((need) => /^\.\/pages/.test(need)).map((need) => [file, need]),
  )
  expect(wrong).toEqual([])
})

/** The number of imports from a layer to a higher one may not rise. Lower these limits when it falls. */
const upwards = [
  ['services', 'widgets', 56],
  ['utils', 'services', 12],
  ['utils', 'widgets', 6],
  ['widgets', 'services', 46],
] as const

test.each(upwards)('there are no new imports from %s to %s', (layer, above, most) => {
  const found = [...needs].flatMap(([file, all]) =>
    file.startsWith(`./${layer}/`)
      ? all.filter((need) => need.startsWith(`./${above}/`)).map((need) => [file, need])
      : [],
  )
  expect(found.length, `${found.join('\n')}\n`).toBeLessThanOrEqual(most)
})

test('there are no circular imports', () => {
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
