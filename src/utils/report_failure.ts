import { CancelledError } from '#/overlay/overlay'
import { HttpError, OfflineError, UnknownOutcomeError } from '#/services/http/http_client'
import { showCenterToast } from '#/widgets/vomo_toast'
import { Logger } from './logger/logger'
import { tr } from './translate'
import { CODE_FAILED } from './wait'

/** Logs a failure, and shows a toast about it unless the user knows of it already (see `showFailure`). */
export function reportFailure(event: string, message: string, error: unknown, failure?: string): void {
  Logger.user(event, message, error)
  showFailure(error, failure)
}

/**
 * Shows a toast about a failure, unless the user knows of it already: the HTTP client has shown the server's reason, or
 * the user has cancelled. If the request may have been carried out, the toast asks the user to check that first.
 */
export function showFailure(error: unknown, failure?: string): void {
  if (error instanceof UnknownOutcomeError)
    showCenterToast(tr('No response from the server. Check whether it went through before you try again'))
  else if (error instanceof OfflineError) showCenterToast(error.message)
  else if (error instanceof HttpError && error.hasNoMessage) showCenterToast(failure ?? tr('Operation failed'))
  else if (!isKnownFailure(error)) showCenterToast(failure ?? tr('Network abnormality, please try again later'))
}

/**
 * Whether the reason of a failure is known: the phone is offline, the server has refused the request, or the user has
 * cancelled it. After any other failure, the server may have carried out the request.
 */
export const isKnownFailure = (error: unknown) =>
  error instanceof OfflineError || error instanceof CancelledError || refusalMessage(error) !== undefined

/**
 * Returns the server's message if it has refused the request, otherwise undefined. An invalid response, whose error has
 * a cause, is no refusal.
 */
export const refusalMessage = (error: unknown): string | undefined =>
  error instanceof HttpError && error.reply?.status === 200 && error.code !== undefined && !error.cause
    ? error.message
    : undefined

/**
 * Shows a toast whenever an `import()` fails and no code handles that. Usually, a tap on a button has started it, and
 * would otherwise seem to do nothing.
 */
export function reportMissingCode(): void {
  const failures = new WeakSet<Error>()
  addEventListener(CODE_FAILED, ({ payload }) => payload && failures.add(payload)) // events of workers have no `payload`
  addEventListener('unhandledrejection', (event) => {
    if (!failures.has(event.reason)) return
    event.preventDefault()
    showFailure(event.reason)
  })
}
