import type { ReactNode } from 'react'
import { type Close, type OpenDialog, type OverlayOptions, overlay } from '#/overlay/overlay'
import { spring } from '#/utils/motion'

const popIn = (box: HTMLElement | null) => spring(box, 800)

export const PopIn = ({ className, children }: { className?: string; children: ReactNode }) => (
  <div ref={popIn} className={className}>
    {children}
  </div>
)

/**
 * Opens a dialog with a spring animation. Unless `options` say otherwise, only the dialog's own buttons close it. It
 * scrolls if the window is too low to show them.
 */
export const VomoAnimationAlter = {
  show: (view: (close: Close<void>) => ReactNode, options?: OverlayOptions): OpenDialog<void> =>
    overlay.show((close) => <PopIn className="max-h-full overflow-y-auto">{view(close)}</PopIn>, {
      clickMaskDismiss: false,
      backDismiss: false,
      animation: 'fade',
      ...options,
    }),
}
