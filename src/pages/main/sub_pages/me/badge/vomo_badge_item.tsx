import type { ReactNode } from 'react'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoNetworkImage } from '#/widgets/network_image'

interface Props {
  name: string | null
  icon: string | null | undefined
  /** False for a badge that isn't earned yet. It is grey. */
  isAchieved?: boolean
  /** True if the badge expires at some time. It has a clock icon. */
  expires?: boolean
  /** Whether the user has chosen to wear the badge. Undefined while they aren't choosing badges. */
  isWorn?: boolean | undefined
  /** Classes for the size of the tile and of the name. */
  className: string
  /** Size of the picture, in units (1/375 of the page width). */
  size: number
  onTap: () => void
  /** Content over the badge, for example a check mark. */
  children?: ReactNode
}

/** Badge in a list, with its picture and name. */
export const VomoBadgeItem = ({
  name,
  icon,
  isAchieved = true,
  expires = false,
  isWorn,
  className,
  size,
  onTap,
  children,
}: Props) => (
  <button
    aria-pressed={isWorn}
    className={`flex min-w-0 flex-col items-center justify-center gap-4 transition-[scale] active:scale-97 ${className}`}
    onClick={onTap}
  >
    <span className={isAchieved ? '' : 'opacity-60 grayscale'}>
      <VomoNetworkImage src={icon} size={size} error="assets/images/ic_badge_placeholder.png" />
    </span>
    <span className="flex max-w-full items-center gap-4 px-8">
      {expires && <AssetGenImage src="assets/images/ic_fill_countdown.webp" className="size-16" />}
      <span dir="auto" className="truncate">
        {name}
      </span>
    </span>
    {children}
  </button>
)
