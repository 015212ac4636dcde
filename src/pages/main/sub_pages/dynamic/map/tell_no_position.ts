import { PositionError } from '#/platform/position'
import { tr } from '#/utils/translate'
import { showCenterToast } from '#/widgets/vomo_toast'

/** Tells the user why the phone doesn't say where it is. */
export function tellNoPosition(error: unknown): void {
  if (error instanceof PositionError) showCenterToast(tr(error.message))
}
