import { useEffect } from 'react'
import { type RoomUserInfo, UserRoomIdentity } from '#/model/room/room_info'
import {
  roomAdminListProvider,
  roomUserListProvider,
  roomUserRankListProvider,
} from '#/services/room_manager/room_audience'
import { useListen, useWatch } from '#/state/use_state_object'
import { openUser } from '#/utils/links/open_user'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoBottomFloatDialog } from '#/widgets/dialogs/vomo_bottom_float_dialog'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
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
  const { value: users = [] } = useWatch(list)
  const admins = roomAdminListProvider(roomId)
  useWatch(admins)
  useEffect(() => list.invalidate(), [list])
  useListen(roomUserRankListProvider(roomId), () => list.invalidate()) // reloads when a user has entered or left
  return (
    <div className="flex h-full flex-col">
      <h2 className="flex h-44 shrink-0 items-center justify-center font-semibold sp-14">
        {tr('Users')} ({users.length})
      </h2>
      <ul className="overflow-y-auto px-16">
        {users.map((user) => (
          <Row key={user.userBase.uid} user={user} isAdmin={admins.isAdmin(user.userBase.uid)} />
        ))}
      </ul>
    </div>
  )
}

function Row({ user: { userBase: user, roomIdentity }, isAdmin }: { user: RoomUserInfo; isAdmin: boolean }) {
  const role = roomIdentity === UserRoomIdentity.owner ? 'bg-[#ffa732]' : isAdmin && 'bg-[#b25afe]'
  return (
    <li className="flex gap-12 py-12">
      <VomoAvatarWidget
        avatar={user.avatar}
        gender={user.gender}
        frame={user.avatarWidget}
        size={48}
        alt={user.nick}
        onTap={() => openUser(user.uid)}
      />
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
    </li>
  )
}
