import { useRef } from 'react'
import { useBackGuard } from '#/overlay/back_guard'
import { shell } from '#/platform/shell'
import { tr } from '#/utils/translate'
import { showToast } from '#/widgets/vomo_toast'

/**
 * Closes the application when the user presses the back key twice within a second. For the main page, which has no page
 * below it.
 */
export function useDoubleTapToExit(): void {
  const pressed = useRef(Number.NEGATIVE_INFINITY)
  useBackGuard(() => {
    const now = performance.now()
    if (now - pressed.current < 1000) void shell.exit()
    else showToast(tr('Press again to exit'))
    pressed.current = now
  })
}
