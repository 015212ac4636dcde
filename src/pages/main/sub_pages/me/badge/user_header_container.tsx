import { router } from '#/router/app_router'
import { MeHomePageRoute } from '#/router/routes'
import { myUserInfoProvider } from '#/services/state_manager/my_user_info'
import { useWatch } from '#/state/use_state_object'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'
import { mostBadgesOf, wearBadgeListStateProvider } from './wear_badge_list_state'

/** Avatar and name of the signed-in user, with the badges that they wear. */
export function UserHeaderContainer() {
  const user = useWatch(myUserInfoProvider()).value?.userBaseInfo
  const badges = useWatch(wearBadgeListStateProvider()).value ?? []
  const open = () => user && void router.push(MeHomePageRoute({ userUid: user.uid, isPopChat: true }))
  return (
    <header className="flex min-h-60 shrink-0 gap-16 px-16">
      <VomoAvatarWidget
        avatar={user?.avatar}
        gender={user?.gender}
        frame={user?.avatarWidget}
        size={60}
        alt={user?.nick ?? ''}
        onTap={open}
      />
      <div className="flex min-w-0 max-w-210 flex-col gap-6">
        <span dir="auto" className="truncate font-bold sp-16">
          {user?.nick}
        </span>
        <div className="flex flex-wrap gap-6">
          {badges.slice(0, mostBadgesOf(user)).map(({ icon }, i) => (
            <VomoNetworkImage key={i} src={icon} size={24} error="assets/images/ic_badge_placeholder.png" />
          ))}
        </div>
      </div>
    </header>
  )
}
