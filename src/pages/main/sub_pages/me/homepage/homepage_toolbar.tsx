import type { UserPageHomeInfoModel } from '#/model/me/me_model'
import { router } from '#/router/app_router'
import { MeEditPageRoute } from '#/router/routes'
import { roomManagerProvider } from '#/services/room_manager/room_manager'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { tr } from '#/utils/translate'
import { VomoBackButton } from '#/widgets/buttons/vomo_back_button'
import { VomoIconButton } from '#/widgets/buttons/vomo_icon_button'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { VomoNikeTextWidget } from '#/widgets/user/vomo_nike_text_widget'
import { showUserMenu } from './show_user_menu'

interface Props {
  uid: number
  home: UserPageHomeInfoModel
  isOwn: boolean
  /** True while the header with the avatar and name is scrolled out of view. The toolbar shows them then. */
  isTitleShown: boolean
}

export function HomepageToolbar({ uid, home, isOwn, isTitleShown }: Props) {
  const user = home.userBaseInfo
  const edit = () => {
    void myUserInfoProvider().syncMyUserInfo()
    void router.push(MeEditPageRoute())
  }
  return (
    <header className={`absolute inset-x-0 top-0 pt-safe ${isTitleShown ? 'bg-[#1f120b]' : ''}`}>
      <div className="flex h-56 items-center gap-8 px-10">
        <VomoBackButton />
        <div className="flex min-w-0 grow items-center gap-10">
          {isTitleShown && user && (
            <>
              <VomoAvatarWidget avatar={user.avatar} gender={user.gender} frame={user.avatarWidget} size={36} />
              <VomoNikeTextWidget colors={user.userLevel?.vipColor} className="truncate font-semibold sp-16">
                {user.nick}
              </VomoNikeTextWidget>
            </>
          )}
        </div>
        {user?.roomId && (
          <VomoIconButton
            icon={
              home.roomInMicNum
                ? 'assets/images/ic_outline_liveroom.webp'
                : 'assets/images/ic_outline_normal_liveroom.webp'
            }
            label={tr('Room')}
            className="size-40"
            onClick={() => roomManagerProvider().tryEnterRoom(user.roomId!, { followUid: user.uid, fromUid: user.uid })}
          />
        )}
        {isOwn ? (
          <VomoIconButton
            icon="assets/images/ic_outline_white_edit.webp"
            label={tr('Edit Profile')}
            className="size-40"
            onClick={edit}
          />
        ) : (
          <VomoIconButton
            icon="assets/images/ic_fill_moredots.webp"
            label={tr('More')}
            className="size-40"
            onClick={() => showUserMenu(uid)}
          />
        )}
      </div>
    </header>
  )
}
