import { expect, test } from 'vitest'

const sources = import.meta.glob<string>(['../../**/*.{ts,tsx}', '!../../**/*.test.*'], {
  query: '?raw',
  import: 'default',
  eager: true,
})

/**
 * The only views that may use the address of a picture. The first one accepts only pictures that ship with the
 * application, as its types ensure. The second one checks all others.
 */
const views = ['../asset_gen_image.tsx', './checked_image.tsx']

const signs = [
  /<img\b(?!\s+((key=\S+|alt="")\s+)*src=(\{`|")assets\/).*/g, // pictures that ship with the application are allowed
  /<(image|source|feImage)\b.*|\b(poster|srcSet)=.*/g,
  /\bnew Image\b.*|createElement(NS)?\(.*'(img|image)'.*/g,
  /\burl\((\$\{|['"`] *\+).*/g,
]

test('no view shows a picture from an unchecked address; use CheckedImage or assetUrl instead', () => {
  const found = Object.entries(sources)
    .filter(([file]) => !views.includes(file))
    .flatMap(([file, source]) => signs.flatMap((sign) => (source.match(sign) ?? []).map((line) => `${file}: ${line}`)))
  expect(found).toEqual([])
})
