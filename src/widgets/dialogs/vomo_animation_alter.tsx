import type { ReactNode } from 'react'
import { type Close, type OpenDialog, type OverlayOptions, overlay } from '#/overlay/overlay'
import { spring } from '#/utils/motion'

const popIn = (box: HTMLElement | null) => spring(box, 800)

export const PopIn = ({ className, children }: { className?: string; children: ReactNode }) => (
  <div ref={popIn} className={className}>
    {children}
  </div>
)

/** Pops a dialog in, which only its own buttons close. So they can be reached in a low window too. */
export const VomoAnimationAlter = {
  show: (view: (close: Close<void>) => ReactNode, options?: OverlayOptions): OpenDialog<void> =>
    overlay.show((close) => <PopIn className="max-h-full overflow-y-auto">{view(close)}</PopIn>, {
      clickMaskDismiss: false,
      backDismiss: false,
      animation: 'fade',
      ...options,
    }),
}
