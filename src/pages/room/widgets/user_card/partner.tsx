import { sweetHomeProvider } from '#/services/state_manager/people/sweet_home'
import { useWatch } from '#/state/use_state_object'
import { linkOpener } from '#/utils/links/link_handle'
import { tr } from '#/utils/translate'
import { VomoNetworkImage } from '#/widgets/network_image'
import { VomoAvatarWidget } from '#/widgets/user/vomo_avatar'

interface Props {
  uid: number
  openHomepage: (uid: number | null | undefined) => void
}

/** Shows the user's partner and the level of their relationship. Renders nothing if they have none. */
export function Partner({ uid, openHomepage }: Props) {
  const home = useWatch(sweetHomeProvider(uid)).value
  if (!home?.levelStyleImage) return null
  const { levelStyleImage, levelName, entranceUrl, targetUserInfo: partner } = home
  return (
    <>
      <button
        aria-label={levelName || tr('Details')}
        disabled={!entranceUrl}
        className="absolute start-1/2 top-0 ms-20 h-61 w-70"
        onClick={linkOpener(entranceUrl)}
      >
        <VomoNetworkImage src={levelStyleImage} width={70} height={61} fit="contain" error={null} />
      </button>
      {partner && (
        <div className="absolute start-1/2 top-14 ms-87">
          <VomoAvatarWidget
            avatar={partner.userAvatar}
            frame={partner.avatarWidget}
            size={32}
            alt={partner.userNickname ?? ''}
            onTap={() => openHomepage(partner.userId)}
          />
        </div>
      )}
    </>
  )
}
