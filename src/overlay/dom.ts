const stops = ':is(button, input, textarea):enabled, a[href], [tabindex="0"]'

/** Leads the tab key round and round in the topmost dialog. That costs less than to make all beneath it inert. */
export function keepFocusInDialogs(): () => void {
  const keep = ({ target, relatedTarget: from }: FocusEvent) => {
    const top = document.querySelector<HTMLElement>('[aria-modal=true]')
    if (!top || top.contains(target as Node)) return
    top.focus({ preventScroll: true })
    const isBackwards = top.contains(from as Node | null)
    if (isBackwards) [...top.querySelectorAll<HTMLElement>(stops)].findLast(({ tabIndex }) => tabIndex >= 0)?.focus()
  }
  document.addEventListener('focusin', keep)
  return () => document.removeEventListener('focusin', keep)
}

/** Lets no key through. The focus stays, and with it the phone's keyboard. */
export function blockKeys(): () => void {
  const block = (event: KeyboardEvent) => {
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  window.addEventListener('keydown', block, true)
  return () => window.removeEventListener('keydown', block, true)
}

/** Runs `then` after each tap beside the content of `box`, when the page has dealt with that tap. */
export function onTapOutside(box: HTMLElement, then: () => void): () => void {
  const tap = ({ target }: MouseEvent) => void (box.contains(target as Node) || setTimeout(then))
  window.addEventListener('click', tap, true)
  return () => window.removeEventListener('click', tap, true)
}

/** Stretches `box` from `target` to the top or bottom of the screen, with its content next to `target`. */
export function placeAtTarget(target: Element, box: HTMLElement, isAbove: boolean): void {
  const { left, top, width, bottom } = target.getBoundingClientRect()
  const screen = box.parentElement!.getBoundingClientRect()
  const [edge, distance, end] = isAbove ? ['bottom', screen.bottom - top, 'end'] : ['top', bottom - screen.top, 'start']
  Object.assign(box.style, {
    left: `${left - screen.left}px`,
    right: 'auto',
    width: `${width}px`,
    [edge]: `${distance}px`,
    alignItems: end,
  })
}

/** Tells the styles how much of the window the phone's keyboard covers. The layer that one types in ends above it. */
export function keepAboveKeyboard(): () => void {
  const viewport = window.visualViewport
  const measure = () => {
    const { style, clientHeight } = document.documentElement
    style.setProperty('--keyboard', `${Math.max(0, clientHeight - viewport!.height * viewport!.scale)}px`)
    document.activeElement?.scrollIntoView({ block: 'nearest' })
    window.scrollTo(0, 0)
  }
  viewport?.addEventListener('resize', measure)
  return () => viewport?.removeEventListener('resize', measure)
}

/**
 * Lets browsers translate the page. They put each text into an element of their own, where React can't find it: removing it,
 * or inserting something before it, would throw and leave a blank page.
 */
export function allowTranslation(): void {
  const { removeChild, insertBefore } = Node.prototype
  const isMoved = (child: Node | null, parent: Node) => child instanceof Text && child.parentNode !== parent
  Node.prototype.removeChild = function <T extends Node>(this: Node, child: T): T {
    return isMoved(child, this) ? child : (removeChild.call(this, child) as T)
  }
  Node.prototype.insertBefore = function <T extends Node>(this: Node, child: T, next: Node | null): T {
    return insertBefore.call(this, child, isMoved(next, this) ? null : next) as T
  }
}
