import type { ReactNode } from 'react'
import type { BaseUserInfo } from '#/model/me/base_user_info'
import { openUser } from '#/utils/links/open_user'
import { tap } from '#/widgets/tap'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'

interface Props {
  user: BaseUserInfo
  /** Shown below the user's name. */
  note: ReactNode
  /** Button at the end of the row, for example to follow the user. */
  action?: ReactNode
}

/** Row in a list of users. A tap shows the user's profile. */
export const UserRow = ({ user, note, action }: Props) => (
  <div {...tap(() => openUser(user.uid))} className="flex min-h-80 items-center gap-12 px-16 py-10">
    <VomoAvatarWidget avatar={user.avatar} gender={user.gender} size={60} />
    <div className="flex min-w-0 grow flex-col gap-6">
      <VomoNikeTextWidget colors={user.userLevel?.vipColor} className="truncate font-semibold sp-14">
        {user.nick}
      </VomoNikeTextWidget>
      {note}
    </div>
    {action}
  </div>
)
