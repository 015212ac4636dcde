import type { ReactNode } from 'react'
import type { BaseUserInfo } from '../../../../../model/me/base_user_info'
import type { UserIdentityAuthenticationDTO } from '../../../../../model/me/user_details'
import { roomAdminListProvider } from '../../../../../services/room_manager/room_audience'
import { useWatch } from '../../../../../state/use_state_object'
import { colorFromString } from '../../../../../styles/vomo_colors'
import { GlobalTextDecoration } from '../../../../../utils/global_text_decoration'
import { AssetGenImage } from '../../../../../widgets/asset_gen_image'
import { VomoAvatarWidget } from '../../../../../widgets/vomo_avatar'
import { VomoNikeTextWidget } from '../../../../../widgets/vomo_nike_text_widget'
import { WarpUserTagsWidget } from '../../../../../widgets/vomo_user_tags_widget'

interface Props {
  roomId: string
  user: BaseUserInfo
  /** What the user says. */
  children: ReactNode
}

/** A line of the room's chat, under the one who says it. */
export const VomoRoomChatUserInfoWidget = ({ roomId, user, children }: Props) => (
  <div className="flex gap-10 px-16 py-8">
    <VomoAvatarWidget avatar={user.avatar} gender={user.gender} frame={user.avatarWidget} size={36} />
    <div className="flex min-w-0 grow flex-col items-start">
      <div className="mb-2 flex items-center gap-4">
        <VomoNikeTextWidget colors={user.userLevel?.vipColor} className="max-w-160 truncate text-white/60 sp-11">
          {user.nick}
        </VomoNikeTextWidget>
        <Role roomId={roomId} user={user} />
      </div>
      {!!user.userIdentityAuthenticationList?.length && (
        <div className="flex max-w-full flex-wrap gap-6">
          {user.userIdentityAuthenticationList.map((certificate, i) => (
            <Certificate key={i} of={certificate} />
          ))}
        </div>
      )}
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

function Certificate({ of: certificate }: { of: UserIdentityAuthenticationDTO }) {
  const { idCardNameAr, idCardNameEn, idCardNameTr, idCardNameId } = certificate
  const color = colorFromString(certificate.idCardNameColor ?? '') ?? 'white'
  return (
    <span className="flex min-w-0 items-center gap-5 sp-9" style={{ color }}>
      <span className="shrink-0 rounded-full" style={{ background: color }}>
        <AssetGenImage src="assets/images/ic_user_Identity_authentication.png" className="size-12" />
      </span>
      <span dir="auto" className="truncate">
        {GlobalTextDecoration.toggle(idCardNameAr, idCardNameEn, { tr: idCardNameTr, id: idCardNameId })}
      </span>
    </span>
  )
}
