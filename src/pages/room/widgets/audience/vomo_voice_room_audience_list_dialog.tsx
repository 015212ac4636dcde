import { type RoomUserInfo, UserRoomIdentity } from '#/model/room/room_info'
import {
  roomAdminListProvider,
  roomOnlineUserCountProvider,
  roomUserListProvider,
} from '#/services/room_manager/room_audience'
import { useWatch } from '#/state/use_state_object'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoBottomFloatDialog } from '#/widgets/dialogs/vomo_bottom_float_dialog'
import { LazyRow } from '#/widgets/list_view/lazy_row'
import { Loaded } from '#/widgets/list_view/loaded'
import { Outlines } from '#/widgets/list_view/outlines'
import { AvatarButton } from '#/widgets/user/avatar_button'
import { VomoCertificatesWidget } from '#/widgets/user/vomo_certificates_widget'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'
import { WarpUserTagsWidget } from '#/widgets/user/vomo_user_tags_widget'

/** Shows a list of all users in the room. */
export const VomoVoiceRoomAudienceListDialog = {
  show: (roomId: string): void =>
    void VomoBottomFloatDialog.show(<Audience roomId={roomId} />, 'h-454', {
      tag: 'Audience',
      showTitleBar: false,
      scroll: false,
    }),
}

function Audience({ roomId }: { roomId: string }) {
  const list = roomUserListProvider(roomId)
  const { value: users } = useWatch(list)
  const count = useWatch(roomOnlineUserCountProvider(roomId)) ?? 0
  const admins = roomAdminListProvider(roomId)
  useWatch(admins)
  return (
    <div className="flex h-full flex-col">
      <h2 className="flex h-44 shrink-0 items-center justify-center font-semibold sp-14">
        {tr('Users')} ({users?.length ?? count})
      </h2>
      <Loaded of={list} loading={<Outlines height="h-72" />}>
        {(users) => (
          <ul className="overflow-y-auto">
            {users.map((user, i) => (
              <LazyRow key={user.userBase.uid} index={i} className="min-h-72 px-16">
                <Row user={user} isAdmin={admins.isAdmin(user.userBase.uid)} />
              </LazyRow>
            ))}
          </ul>
        )}
      </Loaded>
    </div>
  )
}

function Row({ user: { userBase: user, roomIdentity }, isAdmin }: { user: RoomUserInfo; isAdmin: boolean }) {
  const role = roomIdentity === UserRoomIdentity.owner ? 'bg-[#ffa732]' : isAdmin && 'bg-[#b25afe]'
  return (
    <div className="flex gap-12 py-12">
      <AvatarButton user={user} frame={user.avatarWidget} size={48} />
      <div className="flex min-w-0 flex-col gap-6">
        <div className="flex items-center gap-6">
          <VomoNikeTextWidget colors={user.userLevel?.vipColor} className="max-w-200 truncate font-medium sp-14">
            {user.nick}
          </VomoNikeTextWidget>
          {role && (
            <span className={`rounded-full px-6 py-2 ${role}`}>
              <AssetGenImage src="assets/images/ic_user.webp" className="size-10" />
            </span>
          )}
        </div>
        <WarpUserTagsWidget user={user} />
        <VomoCertificatesWidget user={user} />
      </div>
    </div>
  )
}
