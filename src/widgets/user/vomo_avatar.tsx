import type { UserPropInfoDTOUserPropInfoDTO } from '#/model/me/user_details'
import { units } from '#/styles/units'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoCustomLoaderNetworkImage } from '#/widgets/network_image'
import { VomoUserAvatarDecorate } from '#/widgets/svga/vomo_user_avatar_decorate'

interface Props {
  avatar: string | null | undefined
  /** Selects the default picture for a user without an avatar. */
  gender?: number | null | undefined
  /** Frame around the avatar. Its animation is used if it has one, otherwise its picture. */
  frame?: Pick<UserPropInfoDTOUserPropInfoDTO, 'icon' | 'animationUrl'> | null | undefined
  /**
   * Size of the frame, relative to the avatar. The frame takes up no room in the layout, so it may cover what is beside
   * it.
   */
  frameScale?: number
  size: number
  isCircle?: boolean
  onTap?: () => void
  /** The user's name, for screen readers. */
  alt?: string
}

const defaultOf = (gender: Props['gender']) =>
  gender === 1
    ? 'assets/images/default_header_male.webp'
    : gender === 2
      ? 'assets/images/default_header_female.webp'
      : 'assets/images/default_header.webp'

/** Avatar of a user, with the frame that they wear. */
export function VomoAvatarWidget({
  avatar,
  gender,
  frame,
  isCircle = true,
  frameScale = isCircle ? 1.5 : 1.6,
  size,
  onTap,
  alt = '',
}: Props) {
  const Box = onTap ? 'button' : 'span'
  const form = isCircle ? 'rounded-full' : 'rounded-w-10'
  return (
    <Box className="relative block shrink-0" style={{ width: units(size), height: units(size) }} onClick={onTap}>
      <VomoUserAvatarDecorate
        animationUrl={frame?.animationUrl}
        icon={frame?.icon}
        scale={frameScale}
        decorationAbove
        className="size-full"
      >
        {avatar ? (
          <VomoCustomLoaderNetworkImage src={avatar} size={size} alt={alt} className={`bg-white/10 ${form}`} />
        ) : (
          <AssetGenImage src={defaultOf(gender)} alt={alt} className={`size-full object-cover ${form}`} />
        )}
      </VomoUserAvatarDecorate>
    </Box>
  )
}

interface MultipleProps {
  /** Users whose avatars are shown. Each avatar covers a part of the one before it. */
  users: readonly Pick<Props, 'avatar' | 'gender'>[]
  size: number
  /** Width of the part of each avatar that the next one covers, in units of 1/375 of the screen's width. */
  overlap: number
}

/** Row of small, overlapping avatars. */
export const VomoMultipleUserAvatar = ({ users, size, overlap }: MultipleProps) => (
  <div
    className="flex shrink-0 items-center justify-end"
    style={{ width: units(size + users.length * (size - overlap)), height: units(size) }}
  >
    {users.map(({ avatar, gender }, i) => (
      <span key={i} style={{ marginInlineStart: units(i && 2 - overlap) }}>
        <VomoAvatarWidget avatar={avatar} gender={gender} size={size - 2} />
      </span>
    ))}
  </div>
)
