import { useRef } from 'react'
import { useBackGuard } from '#/overlay/back_guard'
import { shell } from '#/platform/shell'
import { tr } from '#/utils/translate'
import { showToast } from '#/widgets/vomo_toast'

/**
 * Closes the application if the user presses the back key twice within a second. The first press shows a toast that
 * says so. For the main page, which has no page below it. A browser window stays open.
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
