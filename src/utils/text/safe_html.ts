import type { Config, DOMPurify } from 'dompurify'

/** The HTML that is allowed in untrusted texts. It can't run code, load anything, or cover other parts of the page. */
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

/**
 * Shows untrusted HTML in an element, without forbidden tags and attributes. Shows its plain text until the sanitizer
 * has loaded.
 */
export function showHtml(box: Element, html: string): void {
  if (filter) {
    box.replaceChildren(filter.sanitize(html, allowed)!)
    return
  }
  const text = new DOMParser().parseFromString(html, 'text/html').body.textContent
  box.textContent = text
  loadFilter().then(
    () => box.textContent === text && showHtml(box, html),
    () => {}, // the plain text stays
  )
}
