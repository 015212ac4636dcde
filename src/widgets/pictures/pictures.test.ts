import { expect, test } from 'vitest'

const sources = import.meta.glob<string>(['../../**/*.{ts,tsx}', '!../../**/*.test.*'], {
  query: '?raw',
  import: 'default',
  eager: true,
})

/** The only views that show a picture by its address. One takes the application's own, by their type, the other all. */
const views = ['../asset_gen_image.tsx', './checked_image.tsx']

const signs = [
  /<img\b(?!\s+((key=\S+|alt="")\s+)*src=(\{`|")assets\/).*/g, // one whose address says that it ships may stand anywhere
  /<(image|source|feImage)\b.*|\b(poster|srcSet)=.*/g,
  /\bnew Image\b.*|createElement(NS)?\(.*'(img|image)'.*/g,
  /\burl\((\$\{|['"`] *\+).*/g,
]

test('no view shows a picture by an unchecked address (else: CheckedImage, assetUrl)', () => {
  const found = Object.entries(sources)
    .filter(([file]) => !views.includes(file))
    .flatMap(([file, source]) => signs.flatMap((sign) => (source.match(sign) ?? []).map((line) => `${file}: ${line}`)))
  expect(found).toEqual([])
})
