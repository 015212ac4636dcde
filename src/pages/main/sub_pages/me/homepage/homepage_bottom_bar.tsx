import type { BaseUserInfo } from '#/model/me/base_user_info'
import { router } from '#/router/app_router'
import { P2PChatPageRoute } from '#/router/routes'
import { follow, isFollowed } from '#/services/state_manager/people/follow'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'

interface Props {
  uid: number
  /** Null until the profile has loaded. */
  user: BaseUserInfo | null
  /** Called when the user taps "Chat". If undefined, the tap opens the chat. */
  onChat: (() => void) | undefined
}

const button = 'flex h-40 min-w-138 grow items-center justify-center gap-8 rounded-full px-12 font-semibold sp-14'

export function HomepageBottomBar({ uid, user, onChat }: Props) {
  const isFollowing = isFollowed(user)
  const chat = () => void router.push(P2PChatPageRoute({ targetUID: `${uid}`, isOnRoom: false }))
  return (
    <div className="relative flex h-75 shrink-0 items-center gap-16 px-16">
      <button
        className={`bg-white text-black ${button} ${isFollowing ? 'opacity-50' : ''}`}
        onClick={() => follow(uid, !isFollowing)}
      >
        <AssetGenImage src="assets/images/ic_outline_follow.webp" className="size-24" />
        {isFollowing ? tr('Followed') : tr('Follow')}
      </button>
      <button className={`bg-golden text-on-gold ${button}`} onClick={onChat ?? chat}>
        <AssetGenImage src="assets/images/ic_outline_message.webp" className="size-24" isTinted />
        {tr('Chat')}
      </button>
    </div>
  )
}
