import { roomMicDataListProvider } from '#/services/room_manager/mic_area/room_mic_data_list'
import { userInfoProvider } from '#/services/state_manager/people/user_info'
import { useWatch } from '#/state/use_state_object'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'

/** Shows the name and avatar of the user who gets the gift. For a user on a seat, these are known at once. */
export function GiftTargetUser({ roomId, uid }: { roomId: string; uid: number }) {
  const seated = roomMicDataListProvider(roomId).findMicById(uid)?.roomUserBaseDto?.userBase
  const loaded = useWatch(userInfoProvider(uid)).value?.userBaseInfo
  const user = seated ?? loaded
  if (!user) return null
  return (
    <span className="flex min-w-0 items-center gap-8 sp-12">
      <VomoAvatarWidget avatar={user.avatar} gender={user.gender} size={24} />
      <span dir="auto" className="truncate">
        {user.nick}
      </span>
    </span>
  )
}
