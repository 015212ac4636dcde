import { router } from '#/router/app_router'
import { MeHomePageRoute } from '#/router/routes'
import { sweetHomeProvider } from '#/services/state_manager/people/sweet_home'
import { useWatch } from '#/state/use_state_object'
import { linkOpener } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'

/** Shows a user's partner and the level of their relationship, beside the avatar. Renders nothing if there is none. */
export function CoupleDecoration({ uid }: { uid: number }) {
  const couple = useWatch(sweetHomeProvider(uid)).value
  if (!couple?.levelStyleImage) return null
  const { targetUserInfo: partner, entranceUrl, levelStyleImage, levelName } = couple
  return (
    <>
      <button
        className="-ms-9 mb-10 h-51 w-58 shrink-0"
        aria-label={levelName || tr('Details')}
        disabled={!entranceUrl}
        onClick={linkOpener(entranceUrl)}
      >
        <VomoNetworkImage src={levelStyleImage} width={58} height={51} fit="contain" error={null} />
      </button>
      {partner?.userId && (
        <span className="-ms-7">
          <VomoAvatarWidget
            avatar={partner.userAvatar}
            frame={partner.avatarWidget}
            size={32}
            alt={partner.userNickname ?? ''}
            onTap={() => router.push(MeHomePageRoute({ userUid: partner.userId!, isPopChat: false }))}
          />
        </span>
      )}
    </>
  )
}
