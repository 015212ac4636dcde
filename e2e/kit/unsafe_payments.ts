import type { ReceivedRequest } from '../../peer/respond'

/**
 * Runs in each page. Notes in a cookie which button the user has tapped, unless it ignores stray taps, so that requests
 * tell it to the peer. Buttons in dialogs are exempt: all taps are ignored when a dialog opens.
 */
export function noteTaps(): void {
  if (top !== window) return
  const unsafe = ':is(button, [role=button]):not([role=dialog] *, [data-ignores-stray-taps])'
  for (const event of ['click', 'blur']) // the user has tapped a web page in a frame if the window loses the focus
    addEventListener(
      event,
      ({ target }) => {
        if (event === 'blur' && target !== window) return
        const button = target instanceof Element ? target.closest(unsafe) : null
        // biome-ignore lint/suspicious/noDocumentCookie: it must be set before the next request
        document.cookie = `tapped=${encodeURIComponent(button?.ariaLabel || button?.textContent || '')}`
      },
      true,
    )
}

/** Returns the names of the buttons that have paid with one tap, although they don't ignore stray taps. */
export const unsafePayments = (requests: readonly ReceivedRequest[]) =>
  requests.flatMap(({ isPayment, headers }) => {
    const button = /tapped=([^;]+)/.exec(`${headers.cookie}`)?.[1]
    return isPayment && button ? decodeURIComponent(button) : []
  })
