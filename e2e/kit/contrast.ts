import type { Page } from 'playwright-core'

interface Line {
  text: string
  x: number
  y: number
  width: number
  height: number
}
export interface Faint {
  text: string
  contrast: number
}

/** Returns the visible lines of text with their place on the screen. Disabled and decorative texts need no contrast. */
const linesOf = () => {
  const lines: Line[] = []
  const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  while (walker.nextNode()) {
    const node = walker.currentNode as Text
    const text = node.data.trim()
    const { parentElement: box } = node
    if (!/[\p{L}\p{N}]/u.test(text) || !box || box.closest('[aria-hidden=true], :disabled, .sr-only, script, style'))
      continue
    const range = document.createRange()
    range.selectNodeContents(node)
    for (const { x, y, width, height } of range.getClientRects()) {
      const isInside = x >= 0 && y >= 0 && x + width <= innerWidth && y + height <= innerHeight
      if (!isInside || width < 4) continue
      const top = document.elementFromPoint(x + width / 2, y + height / 2)
      if (top && (top.contains(box) || box.contains(top))) lines.push({ text, x, y, width, height })
    }
  }
  return lines
}

/** Returns the contrast of each line, from two screenshots: with and without texts. */
const measure = async ([written, bare, lines, scale]: [string, string, Line[], number]) => {
  const pixels = async (png: string) => {
    const blob = await (await fetch(`data:image/png;base64,${png}`)).blob()
    const bitmap = await createImageBitmap(blob)
    const context = new OffscreenCanvas(bitmap.width, bitmap.height).getContext('2d', { willReadFrequently: true })!
    context.drawImage(bitmap, 0, 0)
    return (x: number, y: number, width: number, height: number) => {
      const { data } = context.getImageData(
        x * scale,
        y * scale,
        Math.max(1, width * scale),
        Math.max(1, height * scale),
      )
      const linear = (value: number) => (value <= 10 ? value / 3294.6 : ((value / 255 + 0.055) / 1.055) ** 2.4)
      return Array.from({ length: data.length / 4 }, (_, i) => {
        const [r = 0, g = 0, b = 0] = data.subarray(4 * i)
        return 0.2126 * linear(r) + 0.7152 * linear(g) + 0.0722 * linear(b)
      })
    }
  }
  const [front, back] = [await pixels(written), await pixels(bare)]
  return lines.map(({ text, x, y, width, height }) => {
    const ground = back(x, y, width, height)
    const contrasts = front(x, y, width, height)
      .map((light, i) => (Math.max(light, ground[i]!) + 0.05) / (Math.min(light, ground[i]!) + 0.05))
      .sort((a, b) => b - a)
    // The highest values are from the inside of the strokes. Their edges are blurred, and thin strokes have little
    // else.
    return { text, contrast: Math.round(10 * contrasts[Math.floor(contrasts.length / 100)]!) / 10 }
  })
}

/** Returns the visible texts whose contrast with their background is below the limit. */
export async function faintTexts(page: Page, least = 4.5): Promise<Faint[]> {
  const still = await page.addStyleTag({
    content:
      '*, ::before, ::after { animation-play-state: paused !important; transition: none !important; caret-color: transparent !important }',
  })
  const lines = await page.evaluate(linesOf)
  const scale = await page.evaluate(() => devicePixelRatio)
  const shoot = async () => (await page.screenshot()).toString('base64')
  const written = await shoot()
  const bare = await page.addStyleTag({
    content:
      '*, ::placeholder { -webkit-text-fill-color: transparent !important; text-shadow: none !important; text-decoration-color: transparent !important } .bg-clip-text { background: none !important }',
  })
  const all = await page.evaluate(measure, [written, await shoot(), lines, scale] as [string, string, Line[], number])
  for (const tag of [bare, still]) await tag.evaluate((element) => (element as Element).remove())
  // A contrast of 1 means that the text isn't visible: something covers it, or its box cuts it off.
  return all.filter(({ contrast }) => contrast > 1 && contrast < least)
}
