import { PositionError } from '#/platform/position'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'

/** Shows a toast with the reason why the phone's position isn't available. Ignores all other errors. */
export function showPositionError(error: unknown): void {
  if (error instanceof PositionError) showCenterToast(tr(error.message))
}
