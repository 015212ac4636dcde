const focusable = ':is(button, input, textarea):enabled, a[href], [tabindex="0"]'

/** Focus trap: the tab key stays in the topmost dialog. This is cheaper than making everything below it `inert`. */
export function keepFocusInDialogs(): () => void {
  const keep = ({ target, relatedTarget: from }: FocusEvent) => {
    const top = document.querySelector<HTMLElement>('[aria-modal=true]')
    if (!top || top.contains(target as Node)) return
    top.focus({ preventScroll: true })
    const isBackwards = top.contains(from as Node | null)
    if (isBackwards)
      [...top.querySelectorAll<HTMLElement>(focusable)].findLast(({ tabIndex }) => tabIndex >= 0)?.focus()
  }
  document.addEventListener('focusin', keep)
  return () => document.removeEventListener('focusin', keep)
}

/**
 * Ignores all keys but Escape, the way back, until the returned function is called. The focus doesn't move, so the phone's
 * keyboard stays open.
 */
export function blockKeys(): () => void {
  const block = (event: KeyboardEvent) => {
    if (event.key === 'Escape') return
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  window.addEventListener('keydown', block, true)
  return () => window.removeEventListener('keydown', block, true)
}

/** Calls `then` after each tap outside the content of `box`, once the page has handled that tap. */
export function onTapOutside(box: HTMLElement, then: () => void): () => void {
  const tap = ({ target }: MouseEvent) => void (box.contains(target as Node) || setTimeout(then))
  window.addEventListener('click', tap, true)
  return () => window.removeEventListener('click', tap, true)
}

/** Makes `box` cover the space above or below `target`. The popup in it touches the target, and keeps its own width. */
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

/**
 * Keeps the CSS variable `--keyboard` equal to the height of the phone's soft keyboard. The page or dialog with the
 * focus uses it as padding, so that the keyboard covers nothing.
 */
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
 * Lets browsers translate the page. They wrap each text in a new element, where React can't find it. Without this,
 * React would throw when it removes the text or inserts something before it, and the page would go blank.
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
