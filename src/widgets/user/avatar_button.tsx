/*
 * Connects an avatar to the profile of its user. Without a user, it shows the default picture and
 * a tap does nothing, though it is still a button, because `onTap` is passed in both cases.
 */
import type { ComponentProps } from 'react'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { openUser } from '#/utils/links/open_user'
import { VomoAvatarWidget } from './vomo_avatar'

interface Props extends Pick<ComponentProps<typeof VomoAvatarWidget>, 'size' | 'frame'> {
  user: Pick<BaseUserInfo, 'uid' | 'avatar' | 'gender' | 'nick'> | null
}

/** Avatar of a user. A tap opens their profile. */
export const AvatarButton = ({ user, ...rest }: Props) => (
  <VomoAvatarWidget
    {...rest}
    avatar={user?.avatar}
    gender={user?.gender}
    alt={user?.nick ?? ''}
    onTap={() => user && void openUser(user.uid)}
  />
)
