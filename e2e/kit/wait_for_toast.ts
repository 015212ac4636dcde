import type { Page } from 'playwright-core'

/**
 * Waits for a message that disappears by itself. A locator may miss it, because it first waits until taps are accepted.
 */
export const waitForToast = (page: Page, text: string) =>
  page.waitForFunction(
    (text) => Array.from(document.querySelectorAll('[role=status]')).some((place) => place.textContent.includes(text)),
    text,
  )
