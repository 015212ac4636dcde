import type { Config, DOMPurify } from 'dompurify'

/** What a text from outside may be made of. None of it runs, loads anything or leaves its place. */
const allowed = {
  ALLOWED_TAGS: ['p', 'br', 'span', 'font', 'b', 'strong', 'i', 'em', 'u', 's', 'a'],
  ALLOWED_ATTR: ['href', 'color', 'style'],
  ADD_URI_SAFE_ATTR: ['color'],
  ALLOW_DATA_ATTR: false,
  ALLOW_ARIA_ATTR: false,
  ALLOWED_URI_REGEXP: /^(vomo|https):/i,
  RETURN_DOM_FRAGMENT: true,
} satisfies Config

let filter: DOMPurify | undefined

async function loadFilter() {
  const { default: purify } = await import('dompurify')
  filter = purify(window)
  filter.addHook('uponSanitizeAttribute', (element, attribute) => {
    if (attribute.attrName !== 'style') return
    const { color } = (element as HTMLElement).style
    attribute.attrValue = color && `color: ${color}`
  })
}

/** Shows an HTML text from outside in an element. Until the filter is there, the text stands there bare. */
export function showHtml(box: Element, html: string): void {
  if (filter) {
    box.replaceChildren(filter.sanitize(html, allowed)!)
    return
  }
  const text = new DOMParser().parseFromString(html, 'text/html').body.textContent
  box.textContent = text
  loadFilter().then(
    () => box.textContent === text && showHtml(box, html),
    () => {}, // the text can be read as it is
  )
}
