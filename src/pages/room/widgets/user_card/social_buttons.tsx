import { type BaseUserInfo, UserRelationStatusEnum } from '#/model/me/base_user_info'
import { P2PChatPage } from '#/pages/p2p_chat/p2p_chat_page'
import { follow } from '#/services/state_manager/people/follow'
import { tr } from '#/utils/translate'
import { AssetGenImage } from '#/widgets/asset_gen_image'
import { VomoMessagePopUp } from '#/widgets/dialogs/vomo_message_popup'
import { showGiftPanel } from '#/widgets/gift_panel/show_gift_panel'

interface Props {
  roomId: string
  user: BaseUserInfo
  /** Whether the server may know more of him by now. */
  isLoading: boolean
  /** Closes the card. */
  close: () => void
}

const pill = 'flex h-44 w-106 items-center justify-center gap-4 rounded-full px-5 leading-tight'

/** What anybody can do with another user. */
export const SocialButtons = ({ roomId, user: { uid, followRelation }, isLoading, close }: Props) => (
  <div className="relative mt-16 flex gap-10 font-medium sp-13">
    <button className={`${pill} bg-black/5`} onClick={() => void P2PChatPage.show(`${uid}`)}>
      <AssetGenImage src="assets/images/ic_outline_message.webp" isTinted className="size-20" />
      {tr('Message')}
    </button>
    <FollowButton uid={uid} relation={followRelation} disabled={isLoading} />
    <button
      className={`${pill} bg-linear-to-r from-[#a45cff] to-[#7a3df0] text-white`}
      onClick={() => {
        close()
        showGiftPanel({ roomId, uid })
      }}
    >
      <AssetGenImage src="assets/images/ic_user_info_send_gift.webp" className="size-20" />
      {tr('Send Gifts')}
    </button>
  </div>
)

interface FollowProps {
  uid: number
  relation: UserRelationStatusEnum | null
  disabled: boolean
}

function FollowButton({ uid, relation, disabled }: FollowProps) {
  const { FOLLOW_FOLLOWING, FOLLOW_MUTUAL } = UserRelationStatusEnum
  const isFollowing = relation === FOLLOW_FOLLOWING || relation === FOLLOW_MUTUAL
  const change = async () => {
    const message = tr('Are you sure you want to Unfollow?')
    if (isFollowing && !(await VomoMessagePopUp.show('', 'row', { message, confirmTitle: tr('Unfollow') }))) return
    await follow(uid, !isFollowing, tr('Success'))
  }
  return (
    <button className={`${pill} bg-black/5`} disabled={disabled} onClick={change}>
      <span aria-hidden className="sp-16">
        {isFollowing ? '✓' : '+'}
      </span>
      {isFollowing ? tr('Following') : tr('Follow')}
    </button>
  )
}
