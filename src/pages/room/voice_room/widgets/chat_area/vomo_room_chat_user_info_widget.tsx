import type { ReactNode } from 'react'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { roomAdminListProvider } from '#/services/room_manager/room_audience'
import { useWatch } from '#/state/use_state_object'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { AvatarButton } from '#/widgets/user/avatar_button'
import { VomoCertificatesWidget } from '#/widgets/user/vomo_certificates_widget'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'
import { WarpUserTagsWidget } from '#/widgets/user/vomo_user_tags_widget'

interface Props {
  roomId: string
  user: BaseUserInfo
  /** Content of the message, shown below the sender's name. */
  children: ReactNode
}

/** A chat message with the avatar, name and badges of its sender. */
export const VomoRoomChatUserInfoWidget = ({ roomId, user, children }: Props) => (
  <div className="flex gap-10 px-16 py-8">
    <AvatarButton user={user} frame={user.avatarWidget} size={36} />
    <div className="flex min-w-0 grow flex-col items-start">
      <div className="mb-2 flex items-center gap-4">
        <VomoNikeTextWidget colors={user.userLevel?.vipColor} className="max-w-160 truncate text-white/60 sp-11">
          {user.nick}
        </VomoNikeTextWidget>
        <Role roomId={roomId} user={user} />
      </div>
      <VomoCertificatesWidget user={user} className="sp-9" />
      <div className="mt-6 mb-8">
        <WarpUserTagsWidget user={user} showMedals showTagPictures />
      </div>
      {children}
    </div>
  </div>
)

function Role({ roomId, user }: Omit<Props, 'children'>) {
  const admins = roomAdminListProvider(roomId)
  const isAdmin = useWatch(admins, () => admins.isAdmin(user.uid))
  if (user.roomId === roomId)
    return <AssetGenImage src="assets/images/room_identification_owner.webp" className="size-12" />
  return isAdmin && <AssetGenImage src="assets/images/room_identification_admin.webp" className="size-12" />
}
