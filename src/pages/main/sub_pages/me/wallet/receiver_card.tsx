import type { BaseUserInfo } from '#/model/me/base_user_info'
import { leftToRight, tr } from '#/utils/translate'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoCountryWidget } from '#/widgets/user/vomo_country_widget'
import { VomoNormalTagWidget } from '#/widgets/user/vomo_normal_tag_widget'
import { WarpUserTagsWidget } from '#/widgets/user/vomo_user_tags_widget'

/** Shows who will receive something, so that the sender can check it. */
export const ReceiverCard = ({ user }: { user: BaseUserInfo }) => (
  <div className="flex items-center gap-16 rounded-w-12 bg-white/10 p-16">
    <VomoAvatarWidget avatar={user.avatar} gender={user.gender} size={56} />
    <div className="flex min-w-0 grow flex-col gap-4">
      <p className="flex items-center gap-6 font-semibold sp-16">
        <span dir="auto" className="truncate">
          {user.nick}
        </span>
        <VomoCountryWidget countryCode={user.countryCode} />
        <VomoNormalTagWidget icon={user.userLevel?.vipIcon} />
      </p>
      <p className="text-white/60 sp-12">{tr('User ID: {}', leftToRight(`${user.userNo ?? user.uid}`))}</p>
      <WarpUserTagsWidget user={user} />
    </div>
  </div>
)
