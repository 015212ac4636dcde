import type { BaseUserInfo } from '#/model/me/base_user_info'
import { tr } from '#/utils/translate'
import { VomoEffectPlayer } from '#/widgets/svga/vomo_effect_player'
import { VomoAvatarWidget } from './vomo_avatar'

interface Props {
  user: Pick<BaseUserInfo, 'avatar' | 'avatarWidget' | 'gender' | 'nick'> | undefined
  animationUrl: string | null | undefined
  /** Classes for the size of the view and of its text. */
  className: string
}

/** Shown when a user enters a room: their avatar and name, in front of an animation. */
export const VomoEnterRoomWidget = ({ user, animationUrl, className }: Props) => (
  <div className={`relative ${className}`}>
    {animationUrl && <VomoEffectPlayer src={animationUrl} loop className="absolute inset-0" />}
    <div className="absolute inset-0 flex items-center gap-12 px-4 font-semibold ltr:flex-row-reverse">
      <VomoAvatarWidget avatar={user?.avatar} gender={user?.gender} frame={user?.avatarWidget} size={48} />
      <p className="flex gap-4">
        <span dir="auto" className="max-w-80 truncate">
          {user?.nick}
        </span>
        {tr('enter the room')}
      </p>
    </div>
  </div>
)
