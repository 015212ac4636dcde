import type { UserPropInfoDTOUserPropInfoDTO } from '#/model/me/user_details'
import { units } from '#/styles/units'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoCustomLoaderNetworkImage } from '#/widgets/network_image'
import { VomoUserAvatarDecorate } from '#/widgets/svga/vomo_user_avatar_decorate'

interface Props {
  avatar: string | null | undefined
  /** Chooses the picture of a user without one. */
  gender?: number | null | undefined
  /** The frame that the user wears. Its animation counts before its picture. */
  frame?: Pick<UserPropInfoDTOUserPropInfoDTO, 'icon' | 'animationUrl'> | null | undefined
  /** How much larger the frame is. It paints over what stands around. */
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

/** A user's picture in the frame that he wears. */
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
  /** From the one that lies lowest to the one on top. */
  users: readonly Pick<Props, 'avatar' | 'gender'>[]
  size: number
  /** How much of each the next one covers. */
  overlap: number
}

/** A row of small avatars, each over the one before it. */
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
