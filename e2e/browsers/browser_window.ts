import { expect } from 'vitest'

/** A window of any browser, which tests control. */
export interface BrowserWindow {
  visit(url: string): Promise<void>
  run<A extends unknown[], T>(script: (...args: A) => T, ...args: A): Promise<Awaited<T>>
  stop(): Promise<void>
}

/** Taps the visible element with this text or name, or types into it. Waits until the element is there. */
export const tapOrType = (browser: BrowserWindow, name: string, text = '') =>
  expect
    .poll(
      () =>
        browser.run(
          (name, text) => {
            const isNamed = (element: Element) =>
              [element.textContent, element.getAttribute('aria-label'), element.getAttribute('placeholder')].includes(
                name,
              )
            const found = [...document.body.querySelectorAll<HTMLElement>('*')]
              .filter((element) => isNamed(element) && element.checkVisibility({ visibilityProperty: true }))
              .at(-1)
            if (!found || document.querySelector('[data-untouchable]')) return false
            found.focus()
            found.click()
            return !text || document.execCommand('insertText', false, text)
          },
          name,
          text,
        ),
      { timeout: 15_000, message: `"${name}" can be used` },
    )
    .toBe(true)
