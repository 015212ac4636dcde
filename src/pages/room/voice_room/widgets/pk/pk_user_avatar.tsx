import type { BaseUserInfo } from '#/model/me/base_user_info'
import { units } from '#/styles/units'
import { openUser } from '#/utils/links/open_user'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'

interface Props {
  user: Pick<BaseUserInfo, 'avatar' | 'gender' | 'nick' | 'uid'> | null | undefined
  size: number
  /** True for a winner's frame, false for a loser's frame, undefined for a plain border. */
  isWinner?: boolean | undefined
  /** Classes of the plain border, used if `isWinner` is undefined. */
  className?: string
  canOpen?: boolean
}

/** The avatar of a participant in a PK. With `canOpen`, a tap shows their profile card. */
export function PkUserAvatar({ user, size, isWinner, className = 'border border-white', canOpen = false }: Props) {
  const Box = canOpen && user ? 'button' : 'span'
  return (
    <Box
      aria-label={canOpen ? user?.nick : undefined}
      className="relative block shrink-0"
      style={{ width: units(size), height: units(size) }}
      onClick={canOpen ? () => void openUser(user!.uid) : undefined}
    >
      <VomoAvatarWidget avatar={user?.avatar} gender={user?.gender} size={size} />
      {isWinner === undefined && <i className={`absolute inset-0 rounded-full ${className}`} />}
      {isWinner !== undefined && (
        <AssetGenImage
          src={isWinner ? 'assets/images/pk_win_border.webp' : 'assets/images/pk_loser_border.webp'}
          className="pointer-events-none absolute -start-1/5 -top-1/5 w-7/5 max-w-none"
        />
      )}
    </Box>
  )
}
