import type { Page } from 'playwright-core'

/** Waits for a text that goes away by itself. A locator would first wait until all can be touched, and may miss it. */
export const told = (page: Page, text: string) =>
  page.waitForFunction(
    (text) => Array.from(document.querySelectorAll('[role=status]')).some((place) => place.textContent.includes(text)),
    text,
  )
