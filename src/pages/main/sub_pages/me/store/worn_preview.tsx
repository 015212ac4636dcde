import { DressUpType } from '#/model/me/dress_up_type'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { VomoUserAvatarDecorate } from '#/widgets/svga/vomo_user_avatar_decorate'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoEnterRoomWidget } from '#/widgets/user/vomo_enter_room_widget'
import { VomoChatBubble } from '#/widgets/vomo_chat_bubble'

/** The parts of an item from the store or the backpack that its preview needs. */
export interface Wearable {
  readonly icon: string | null
  readonly animationUrl: string | null
}

interface Props {
  type: DressUpType
  prop: Wearable
}

/** Shows an avatar frame, a ripple, a chat bubble or an entrance as it looks for the signed-in user. */
export function WornPreview({ type, prop }: Props) {
  const me = useWatch(myUserInfoProvider()).value?.userBaseInfo
  const look = { avatar: me?.avatar, gender: me?.gender }
  if (type === DressUpType.avatarFrame) return <VomoAvatarWidget {...look} frame={prop} size={80} />
  if (type === DressUpType.ripple)
    return (
      <VomoUserAvatarDecorate animationUrl={prop.animationUrl} icon={prop.icon} scale={1.5} className="size-80">
        <VomoAvatarWidget {...look} frame={me?.avatarWidget} size={80} />
      </VomoUserAvatarDecorate>
    )
  if (type === DressUpType.bubble)
    return (
      <VomoChatBubble picture={prop.icon} className="min-w-94 items-center font-semibold sp-16">
        Vomo
      </VomoChatBubble>
    )
  return <VomoEnterRoomWidget user={me} animationUrl={prop.animationUrl || prop.icon} className="h-42 w-280 sp-14" />
}

/**
 * Returns true for room backgrounds, vehicles and page animations. They fill the room or the screen, while all other
 * items decorate the user.
 */
export const isScene = (type: DressUpType): boolean =>
  type === DressUpType.roomBackGround || type === DressUpType.vehicle || type === DressUpType.pageAnimation
