import { useRef } from 'react'
import { useBackGuard } from '#/overlay/back_guard'
import { shell } from '#/platform/shell'
import { tr } from '#/utils/translate'
import { showToast } from '#/widgets/vomo_toast'

/** On the first page: the back key closes the application when it is pressed twice within a second. */
export function useDoubleTapToExit(): void {
  const pressed = useRef(Number.NEGATIVE_INFINITY)
  useBackGuard(() => {
    const now = performance.now()
    if (now - pressed.current < 1000) void shell.exit()
    else showToast(tr('Press again to exit'))
    pressed.current = now
  })
}
