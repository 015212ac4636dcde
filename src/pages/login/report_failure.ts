import { HttpError, OfflineError } from '../../services/http/http_client'
import { Logger } from '../../utils/logger/logger'
import { tr } from '../../utils/translate'
import { showCenterToast } from '../../widgets/vomo_toast'

/** Logs a failure, and tells the user of it unless the request has done so. */
export function reportFailure(event: string, message: string, error: unknown): void {
  Logger.user(event, message, error)
  const isTold = error instanceof HttpError && (error instanceof OfflineError || error.code !== undefined)
  if (!isTold) showCenterToast(tr('Network abnormality, please try again later'))
}
