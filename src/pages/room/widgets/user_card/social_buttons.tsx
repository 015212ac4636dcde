import type { BaseUserInfo } from '#/model/me/base_user_info'
import { changeFollow } from '#/pages/main/sub_pages/me/follow/change_follow'
import { P2PChatPage } from '#/pages/p2p_chat/p2p_chat_page'
import { isFollowed } from '#/services/state_manager/people/follow'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { showGiftPanel } from '#/widgets/gift_panel/show_gift_panel'

interface Props {
  roomId: string
  user: BaseUserInfo
  /** True while current data about the user is loading. */
  isLoading: boolean
  /** Closes the profile card. */
  close: () => void
}

/** With `flex-auto`, the width of each button depends on the length of its text, so that the text fits on one line. */
const pill = 'flex h-44 flex-auto items-center justify-center gap-4 rounded-full px-6 leading-tight'

/** Buttons to write to another user, to follow them and to send them gifts. */
export const SocialButtons = ({ roomId, user, isLoading, close }: Props) => (
  <div className="relative mt-16 flex w-343 gap-8 font-medium sp-13">
    <button className={`${pill} bg-black/5`} onClick={() => void P2PChatPage.show(`${user.uid}`)}>
      <AssetGenImage src="assets/images/ic_outline_message.webp" isTinted className="size-20" />
      {tr('message')}
    </button>
    {/* Data from the room may lack whether the user is followed, so the text is hidden until that has loaded. */}
    <button
      className={`${pill} bg-black/5 ${isLoading && !user.followRelation ? 'text-transparent' : ''}`}
      disabled={isLoading}
      onClick={() => changeFollow(user, tr('Success'))}
    >
      <span aria-hidden className="sp-16">
        {isFollowed(user) ? '✓' : '+'}
      </span>
      {isFollowed(user) ? tr('You follow') : tr('Follow')}
    </button>
    <button
      className={`${pill} bg-linear-to-r from-[#a45cff] to-[#7a3df0] text-white`}
      onClick={() => {
        close()
        showGiftPanel({ roomId, uid: user.uid })
      }}
    >
      <AssetGenImage src="assets/images/ic_user_info_send_gift.webp" className="size-20" />
      {tr('Send Gifts')}
    </button>
  </div>
)
