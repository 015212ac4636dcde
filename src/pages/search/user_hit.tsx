import type { BaseUserInfo } from '#/model/me/base_user_info'
import { openUser } from '#/utils/links/open_user'
import { tap } from '#/widgets/tap'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoGenderIcon } from '#/widgets/user/vomo_gender_icon'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'
import { VomoUserIdWidget } from '#/widgets/user/vomo_user_id_widget'
import { WarpUserTagsWidget } from '#/widgets/user/vomo_user_tags_widget'
import { searchPageVMProvider } from './search_page_vm'

/** A user in the search results. A tap opens their profile. */
export function UserHit({ user }: { user: BaseUserInfo }) {
  const open = () => {
    searchPageVMProvider().remember()
    void openUser(user.uid)
  }
  return (
    <div {...tap(open)} className="flex min-h-92 items-center gap-16 px-16 py-6">
      <VomoAvatarWidget avatar={user.avatar} gender={user.gender} size={60} />
      <div className="flex min-w-0 grow flex-col items-start gap-6">
        <div className="flex max-w-full items-center gap-4">
          <VomoNikeTextWidget colors={user.userLevel?.vipColor} className="truncate font-semibold sp-14">
            {user.nick}
          </VomoNikeTextWidget>
          <VomoGenderIcon gender={user.gender} size={16} />
        </div>
        <WarpUserTagsWidget user={user} />
        <VomoUserIdWidget id={user.userNo} hasPrettyNo={user.hasPrettyNo} className="text-white/60 sp-12" />
      </div>
    </div>
  )
}
