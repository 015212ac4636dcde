import type { ReactNode } from 'react'
import { overlay } from '#/overlay/overlay'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'

interface Welcome {
  film: string
  /** Pictures to insert into the animation. Each key is the name of the image in the animation that is replaced. */
  pictures?: Readonly<Record<string, string>>
  /** True if a tap closes the animation. Otherwise the user has to wait for its end. */
  canSkip?: boolean
  children?: ReactNode
}

/**
 * Shows an animation over the whole screen after the user has bought a noble grade or VIP. Closes when the animation
 * ends or can't be played.
 */
export const showWelcome = ({ film, pictures, canSkip = false, children }: Welcome) =>
  overlay.show(
    (close) => (
      <div className="pointer-events-none relative h-[100cqh] w-[100cqw] text-white">
        <VomoEffectPlayer
          src={film}
          pictures={pictures}
          fit="cover"
          className="peer size-full"
          onComplete={() => close()}
        />
        <div className="transition-opacity duration-200 peer-empty:opacity-0">{children}</div>
      </div>
    ),
    { animation: 'fade', maskColor: canSkip ? 'rgb(0 0 0 / 94%)' : 'transparent', clickMaskDismiss: canSkip },
  )
