import type { ReactNode } from 'react'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoNetworkImage } from '#/widgets/network_image'

interface Props {
  name: string | null
  icon: string | null | undefined
  /** Grey without. */
  isAchieved?: boolean
  /** Whether it is lost some day. */
  expires?: boolean
  /** Whether the user wears it, where he can choose. */
  isWorn?: boolean | undefined
  /** Its size, and that of the name. */
  className: string
  /** Of the picture. */
  size: number
  onTap: () => void
  /** Stands over its corner. */
  children?: ReactNode
}

/** A badge among others. */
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
      <span className="truncate">{name}</span>
    </span>
    {children}
  </button>
)
