import { userInfoProvider } from '../../../../services/state_manager/user_info'
import { useWatch } from '../../../../state/use_state_object'
import { VomoAvatarWidget } from '../../../../widgets/vomo_avatar'
import { VomoBottomSheetDialog } from '../../../../widgets/vomo_bottom_sheet_dialog'

/** Shows somebody on a card over the room. */
export const showUserCard = (roomId: string, uid: number) =>
  void VomoBottomSheetDialog.show(() => <UserCard roomId={roomId} uid={uid} />, '', 'h-200', { tag: 'UserCard' })

function UserCard({ uid }: { roomId: string; uid: number }) {
  const user = useWatch(userInfoProvider(uid)).value?.userBaseInfo
  return (
    <div className="flex flex-col items-center gap-12">
      <VomoAvatarWidget avatar={user?.avatar} size={80} />
      <p className="font-semibold sp-16">{user?.nick}</p>
    </div>
  )
}
