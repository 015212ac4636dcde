import type { ReactNode } from 'react'
import { type Close, type OverlayOptions, overlay, type Shown } from '../../overlay/overlay'
import { isMotionReduced } from '../../utils/motion'

const springOf = (time: number) => 1 + 2 ** (-10 * time) * Math.sin((time - 0.1) * 5 * Math.PI)
/** At once half the size, then back with a swing. */
const scale = [1, ...Array.from({ length: 56 }, (_, i) => 0.5 + springOf(i / 55) / 2)]

const popIn = (box: HTMLElement | null) => {
  if (!isMotionReduced()) box?.animate?.({ scale }, 800)
}

export const PopIn = ({ className, children }: { className?: string; children: ReactNode }) => (
  <div ref={popIn} className={className}>
    {children}
  </div>
)

/** Pops a dialog in, which only its own buttons close. */
export const VomoAnimationAlter = {
  show: (view: (close: Close<void>) => ReactNode, options?: OverlayOptions): Shown<void> =>
    overlay.show((close) => <PopIn>{view(close)}</PopIn>, {
      clickMaskDismiss: false,
      backDismiss: false,
      animation: 'fade',
      ...options,
    }),
}
