import { CancelledError } from '#/overlay/overlay'
import { HttpError, OfflineError, UnknownOutcomeError } from '#/services/http/http_client'
import { showCenterToast } from '#/widgets/vomo_toast'
import { Logger } from './logger/logger'
import { tr } from './translate'

/** Logs a failure, and tells the user of it. */
export function reportFailure(event: string, message: string, error: unknown, failure?: string): void {
  Logger.user(event, message, error)
  showFailure(error, failure)
}

/**
 * Shows a toast with the reason of a failure, unless the request has shown it. The user is never asked to try again what the
 * server may have done.
 */
export function showFailure(error: unknown, failure?: string): void {
  if (error instanceof UnknownOutcomeError)
    showCenterToast(tr('No answer came. Check whether it was done before you try again'))
  else if (error instanceof OfflineError) showCenterToast(error.message)
  else if (error instanceof HttpError && error.hasNoMessage) showCenterToast(failure ?? tr('Operation failed'))
  else if (!isReported(error)) showCenterToast(failure ?? tr('Network abnormality, please try again later'))
}

/** Whether the reason is known: there was no network, the server has refused the request, or the user has cancelled it. */
export const isReported = (error: unknown) =>
  error instanceof OfflineError || error instanceof CancelledError || refusalMessage(error) !== undefined

/** What the server has said in place of doing something, or of giving it. */
export const refusalMessage = (error: unknown): string | undefined =>
  error instanceof HttpError && error.reply?.status === 200 && error.code !== undefined ? error.message : undefined
